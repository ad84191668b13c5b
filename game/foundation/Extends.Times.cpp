#include <fmt/format.h>

#include <cstdio>
#include <stdexcept>

#include "game/foundation/Culture.h"
#include "game/foundation/Extends.h"
#include "game/foundation/GameClock.h"
#include "game/localization/LocalizationData.h"
#include "game/localization/LocalizationManager.h"

namespace Extends {

static std::string Counted(int count, Localize one, Localize many) {
    return std::to_string(count) + LocalizationData::GetLocalizedString(count == 1 ? one : many);
}

std::string ShortDateReturn() {
    const auto& languages = LocalizationManager::Instance;
    return (languages ? languages->GetCultureInfo() : Culture::Invariant()).ShortDate(GameClock::Now());
}

std::string GetDaysFormat(TimeSpan remaining) {
    if (remaining.Days() != 0)
        return Counted(remaining.Days(), Localize::TIME_DAY, Localize::TIME_DAYS) + " " +
               Counted(remaining.Hours(), Localize::TIME_HOUR, Localize::TIME_HOURS);
    const std::string minutes = fmt::format("{:02}:{:02}", remaining.Minutes(), remaining.Seconds());
    return remaining.Hours() != 0 ? fmt::format("{:02}:{}", remaining.Hours(), minutes) : minutes;
}

std::string ReturnTime(TimeSpan duration) {
    const int hours = static_cast<int>(duration.TotalHours());
    return hours != 0 ? Counted(hours, Localize::TIME_HOUR, Localize::TIME_HOURS)
                      : Counted(duration.Minutes(), Localize::TIME_MINUTE, Localize::TIME_MINUTES);
}

DateTime GetDateTime(const std::string& text) {
    int day, month, year, hour, minute, second;
    if (std::sscanf(text.c_str(), "%d-%d-%d %d:%d:%d", &day, &month, &year, &hour, &minute, &second) != 6)
        throw std::invalid_argument("This is no date and time: " + text);
    return DateTime(year, month, day, hour, minute, second);
}

}
