#include "game/localization/LocalizationData.h"

#include <map>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

std::string LocalizationData::GetSpinOddsPossibilitiRewardName(const std::string& name) {
    static const std::map<std::string, Localize> texts = {
        {"Coins", Localize::COINS},          {"Slicer", Localize::SLICER},    {"Remove Cards", Localize::SLICER},
        {"Lucky Dice", Localize::LUCKYDICE}, {"Undo", Localize::UNDO},        {"Extra Cards", Localize::EXTRA_CARDS},
        {"Wild Card", Localize::WILD_CARD},  {"Windmill", Localize::WINDMILL}};
    if (const auto found = texts.find(name); found != texts.end()) return GetLocalizedString(found->second);
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = "GetSpinOddsPossibilitiRewardName", .phylum = "Invalid Reward Name", .analyticsClass = name});
    return "";
}
