/*
 * Turns a number of seconds into a short localized text in the largest unit that fits into it at
 * least twice.
 */
#include "game/foundation/TimeFormatHelper.h"

#include "game/foundation/constants/Time.h"
#include "game/localization/LocalizationData.h"

std::string TimeFormatHelper::ToTimeText(int seconds) {
    using namespace Constants::Time;
    constexpr int hour = SECONDS_IN_A_MINUTE * MINUTE_IN_AN_HOUR;
    struct {
        int seconds;
        Localize unit;
    } const units[] = {
        {SECONDS_IN_A_DAY, Localize::TIME_DAY}, {hour, Localize::TIME_HOUR}, {SECONDS_IN_A_MINUTE, Localize::TIME_MINUTE}};
    // Largest unit first, so the first hit wins. The division drops the rest: 150 seconds give 2
    // minutes.
    for (const auto& unit : units)
        if (seconds / unit.seconds >= 2)
            return std::to_string(seconds / unit.seconds) + LocalizationData::GetLocalizedString(unit.unit);
    return std::to_string(seconds) + LocalizationData::GetLocalizedString(Localize::TIME_SECOND);
}
