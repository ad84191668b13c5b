/*
 * Chooses the tuning that fits a player's coins, boosters, wild cards and level. The value and its
 * id both come from the first wallet range whose condition holds, so where ranges overlap their
 * order in the config decides.
 */
#include "game/match/PersonalizerConfigDetails.h"

#include "engine/data/DateTime.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"

const PersonalizerConfigWalletRange* PersonalizerConfigDetails::GetMatchingWallet() const {
    return WalletRanges.Find(
        [](const PersonalizerConfigWalletRange& range) { return IsWalletRangeConditionMet(range.Condition); });
}

Shared<PersonalizerConfigValue> PersonalizerConfigDetails::GetMatchingValue() const {
    const PersonalizerConfigWalletRange* range = GetMatchingWallet();
    return range ? range->Value : nullptr;
}

std::string PersonalizerConfigDetails::GetMatchingValueId() const {
    const PersonalizerConfigWalletRange* range = GetMatchingWallet();
    return range ? range->id : "";
}

bool PersonalizerConfigDetails::IsWalletRangeConditionMet(const PersonalizerConfigCondition& condition) try {
    // The level must fit in addition to the holdings; neither is enough alone.
    return IsWalletRangeItemsConditionMet(condition) && IsWalletRangeLevelConditionMet(condition);
} catch (const std::exception& problem) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT, {.kingdom = "IsWalletRangeConditionMet",
                                                                           .phylum = "Fail",
                                                                           .analyticsClass = problem.what(),
                                                                           .order = AnalyticsSDK::NowText()});
    // A condition that throws counts as not met, so the search goes on to the next range.
    return false;
}

static bool IsWithin(const List<int>& range, int owned) {
    // Both ends belong to the range: [100, 500] takes in 100 and 500, and [100, -1] everything
    // from 100 up. A list with fewer than two numbers matches nobody.
    return range.Count() >= 2 && range[0] <= owned && (owned <= range[1] || range[1] == -1);
}

bool PersonalizerConfigDetails::IsWalletRangeItemsConditionMet(const PersonalizerConfigCondition& condition) {
    // One fitting range is enough, so a player short of coins can still match by wild cards. A
    // condition with all three lists empty never holds.
    return IsWithin(condition.CoinRange, ServerDataConfig::TotalCoins()) ||
           IsWithin(condition.PreLevelBoosterCount, ServerDataConfig::TotalPreLevelBoosterCount()) ||
           IsWithin(condition.WildCardCount, ServerDataConfig::WildCardData()->Counts);
}

bool PersonalizerConfigDetails::IsWalletRangeLevelConditionMet(const PersonalizerConfigCondition& condition) {
    return IsLevelInOpenRanges(condition.LevelRange, ServerDataConfig::CurrentLoadLevelIndex());
}
