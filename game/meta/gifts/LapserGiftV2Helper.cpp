#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LapserGiftV2VariableValue.h"
#include "game/experiments/LapserGiftVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/screens/ProcessConfig.h"

namespace LapserGiftV2Helper {

ENLIST(DashboardAutoOpen::OnConfiguring, [] {
    GrantSilentRewardsIfEligible();
    if (WasLapserV2Session) DashboardAutoOpen::RefreshEventIconsAfterSilentClaim();
    if (IsInLapsePeriod()) SubscribeToLevelEndTrigger();
});
ENLIST(DashboardAutoOpen::Suppressed, ShouldSuppressPopup);

static Shared<LapserGiftV2VariableValue> Welcome() {
    return ExperimentHelper::IsLapserGiftV2Enabled() ? ExperimentHelper::GetLapserGiftV2Value() : nullptr;
}

static int& LevelsPlayed() { return ServerDataConfig::Player().LapserV2LevelsPlayed; }

List<LapserGiftRewards> GetLapserRewards() {
    List<LapserGiftRewards> rewards;
    try {
        if (const auto welcome = Welcome()) {
            for (const auto& reward : welcome->Rewards) rewards.Add({reward.RewardName, reward.RewardQuantity});
            return rewards;
        }
    } catch (...) {
        AnalyticsSDK::LogException("LapserGiftV2Helper.GetLapserRewards");
    }
    const auto older = ExperimentHelper::GetLapserGiftVariableValue();
    return older ? older->rewards : rewards;
}

bool HasClaimedLapserRewardRecently(int days) try {
    const auto claimed = DateTime::Parse(ServerDataConfig::Player().LapserV2LastRewardClaimDate);
    return claimed && static_cast<int>((GameClock::Now() - *claimed).TotalDays()) < days;
} catch (...) {
    AnalyticsSDK::LogException("HasClaimedLapserRewardRecently");
    return false;
}

// ---- The quiet levels ----

bool IsInLapsePeriod() try {
    const auto welcome = Welcome();
    return welcome && 0 <= LevelsPlayed() && LevelsPlayed() < welcome->MaxDelay;
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.IsInLapsePeriod");
    return false;
}

static int levelEndListener = 0;

void SubscribeToLevelEndTrigger() {
    if (!levelEndListener) levelEndListener = ProcessConfig::OnLevelEndTrigger.Add(IncrementLevelsPlayed);
}

void UnsubscribeFromLevelEndTrigger() { ProcessConfig::OnLevelEndTrigger.Remove(std::exchange(levelEndListener, 0)); }

void IncrementLevelsPlayed() try {
    if (IsInLapsePeriod()) LevelsPlayed()++;
    if (!IsInLapsePeriod()) UnsubscribeFromLevelEndTrigger();
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.IncrementLevelsPlayed");
}

int GetDelayForPopup(PopupName popup, const LapserGiftV2VariableValue& value) {
    switch (popup) {
        case PopupName::SPIN_WHEEL_FTUE: return value.SpinDelay;
        case PopupName::RATING_POPUP: return value.RatingDelay;
        case PopupName::MONTHLY_PASS_STARTED: return value.MonthlyPassDelay;
        case PopupName::TIMED_NO_ADS_OFFER: return value.NoAdsDelay;
        case PopupName::TIMED_DYNAMIC_VOZUD_OFFER: return value.VozudOfferDelay;
        case PopupName::ENDLESS_TREASURES_PROGRESSION: return value.EndlessTreasuresDelay;
        case PopupName::JIGSAW_PUZZLE_ENTRY: return value.JigsawDelay;
        case PopupName::MOVIE_NIGHT_START: return value.MovieNightDelay;
        case PopupName::STARTER_PACK: return value.StarterPackDelay;
        default: return 0;
    }
}

bool ShouldSuppressPopup(PopupName popup) try {
    const auto welcome = Welcome();
    if (!welcome || LevelsPlayed() < 0 || LevelsPlayed() >= GetDelayForPopup(popup, *welcome)) return false;
    // The start of a pass is no news any more by then.
    if (popup == PopupName::MONTHLY_PASS_STARTED && MonthlyPassEventController::Instance)
        MonthlyPassEventController::Instance->MarkEventStartPopupSeen();
    return true;
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.ShouldSuppressPopup");
    return false;
}

}
