#include "game/meta/gifts/LapserGiftV2Helper.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/Milestone.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/PuzzleMatrixHelper.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleRewardView.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/gifts/SilentClaims.h"
#include "game/playerdata/OneSave.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"

namespace LapserGiftV2Helper {

using Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION;

static constexpr auto Kingdom = "lapser_silent_grant";

// ---- The marks ----

void MarkAllMilestonesAsClaimed(MonthlyPassEventUserProgress& progress) {
    for (auto* track : {&progress.FreeRewardsStatus, &progress.VIPRewardsStatus})
        std::ranges::replace(*track, MilestoneRewardStatus::ACHIEVED, MilestoneRewardStatus::CLAIMED);
    progress.LastViewedBonusBankMilestoneProgress = progress.CurrentBonusBankMilestoneOrder;
    progress.LastViewedMilestoneValue = static_cast<float>(progress.CurrentMilestoneOrder - 1);
}

void MarkCompletedSkyDashMilestonesAsClaimed(SkyDashEventUserProgress& progress, const List<Milestone>& milestones) {
    const int before = progress.CurrentMilestoneIndex - 1;
    const bool isCurrentReached =
        milestones.Has(before) && progress.CurrentMilestoneRequirementAchieved == milestones[before].MilestoneRequirement;
    std::fill_n(progress.MilestoneRewardsStatus.begin(),
                std::min(before + isCurrentReached, progress.MilestoneRewardsStatus.Count()), MilestoneRewardStatus::CLAIMED);
    progress.LastViewedMilestone = progress.CurrentMilestoneIndex;
}

void ClaimStampCollectionPackRewards(StampCollectionEventUserProgress& progress) {
    for (StampPackProgress& pack : progress.CurrentCollectionProgress) pack.IsPackRewardClaimed |= pack.IsPackComplete;
    progress.HasCollectedCollectionRewards |= progress.HasCompletedAllPacks;
}

// ---- The grants. Each tells whether there was anything. ----

// A report that fails must not keep the mark from following the reward.
static void LogSilentRewardEconomy(const std::string& rewardName, int rewardQuantity) try {
    AnalyticsSDK::LogEconomyEvent("reward_granted", rewardName, "earn",
                                  AnalyticsSDK::GetProperties(Kingdom, {}, {}, {}, {}, rewardQuantity, {}, "unclaimed",
                                                              RewardKind::Of(rewardName).Balance()));
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.LogSilentRewardEconomy");
}

static bool Grant(const List<Milestone>& rewards) {
    RewardController::AddRewardToUserAccount(rewards);
    for (const Milestone& reward : rewards) LogSilentRewardEconomy(reward.MilestoneReward, reward.MilestoneRewardQuantity);
    return !rewards.empty();
}

template <class Controller>
static auto ProgressOf() {
    return Controller::Instance ? Controller::Instance->GetUserEventProgress() : nullptr;
}

static bool GrantZerirarCastleRewardSilently() {
    const auto progress = ZerirarCastleEventController::GetUserZerirarCastleEventProgress();
    const auto& castle = ZerirarCastleEventController::Instance;
    if (!castle || !castle->IsEventSetUp() || !progress || !progress->IsPrizeOwed()) return false;
    const int coins = ZerirarCastleRewardView::ShareOf(castle->GetRewardCount(), progress->CurrentEventFinalParticipantsCount);
    RewardController::AddRewardToUserAccount("coins", coins);
    LogSilentRewardEconomy("coins", coins);
    progress->HasUserClaimedRewards = true;
    return true;
}

static bool GrantMonthlyPassRewardsSilently() {
    const auto& pass = MonthlyPassEventController::Instance;
    const auto progress = ProgressOf<MonthlyPassEventController>();
    if (!progress || !pass->HasEventTimerEnded() || progress->HasCollectedUnclaimedRewards) return false;
    List<Milestone> owed = pass->GetListOfUnclaimedRewards();
    if (progress->ShouldShowVault()) {  // which will never open now
        Milestone& bank = owed.emplace_back();
        bank.MilestoneReward = "coins";
        bank.MilestoneRewardQuantity = std::exchange(progress->TotalCoinsCollectedInBonusBank, 0);
    }
    const bool granted = Grant(owed);
    if (granted) MarkAllMilestonesAsClaimed(*progress);
    pass->MarkUserHasClaimedRewards();
    return granted;
}

static bool GrantSkyDashRewardsSilently() {
    const auto& dash = SkyDashEventController::Instance;
    const auto progress = ProgressOf<SkyDashEventController>();
    if (!progress || progress->HasCollectedUnclaimedRewards || dash->GetNumberOfUnclaimedRewardMilestones() < 1) return false;
    const bool granted = Grant(dash->GetListOfUnclaimedRewards());
    if (granted) MarkCompletedSkyDashMilestonesAsClaimed(*progress, dash->GetMilestones());
    dash->MarkUserHasClaimedRewards();
    return granted;
}

static bool GrantStampCollectionRewardsSilently() {
    const auto& album = StampCollectionEventController::Instance;
    const auto progress = ProgressOf<StampCollectionEventController>();
    if (!progress || !album->ShouldShowEndPopup()) return false;
    const bool granted = Grant(album->GetPendingChestRewards());
    if (granted) ClaimStampCollectionPackRewards(*progress);
    progress->HasCollectedUnclaimedRewards = true;
    return granted;
}

// Not for a picture that is uncovered and still unpaid: its reward would go with the week.
static void SuppressJigsawLastChance() try {
    const auto puzzle = ProgressOf<JigsawEventController>();
    if (puzzle && PuzzleMatrixHelper::Count(puzzle->CurrentPuzzleProgress, 0) > 0) puzzle->ShouldShowLastChance = false;
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.SuppressJigsawLastChance");
}

static void SuppressXLStartPopups() try {
    if (const auto dash = ProgressOf<SkyDashEventController>()) dash->ShouldShowXLFtue = dash->ShouldShowXLMotd = false;
    if (const auto puzzle = ProgressOf<JigsawEventController>()) puzzle->ShouldShowXLFtue = puzzle->ShouldShowXLMotd = false;
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.SuppressXLStartPopups");
}

void GrantSilentRewardsIfEligible() try {
    if (Preferences::GetInt(IS_LAPSER_V2_SESSION) != 1) return;
    WasLapserV2Session = true;

    std::string grantedEvents;
    const auto settle = [&](const char* event, bool (*grant)(), const char* tag) {
        try {
            if (grant()) grantedEvents += (grantedEvents.empty() ? "" : ",") + std::string(event);
        } catch (...) {
            AnalyticsSDK::LogException(tag);
        }
    };
    OneSave::Of([&] {
        settle("zerirar_castle", GrantZerirarCastleRewardSilently, "LapserGiftV2Helper.GrantZerirarCastleRewardSilently");
        settle("monthly_pass", GrantMonthlyPassRewardsSilently, "LapserGiftV2Helper.GrantMonthlyPassRewardsSilently");
        settle("sky_dash", GrantSkyDashRewardsSilently, "LapserGiftV2Helper.GrantSkyDashRewardsSilently");
        settle("stamp_collection", GrantStampCollectionRewardsSilently, "LapserGiftV2Helper.GrantStampCollectionRewardsSilently");
        SuppressJigsawLastChance();
        SuppressXLStartPopups();
    });
    Preferences::SetInt(IS_LAPSER_V2_SESSION, 0);
    AnalyticsSDK::LogActivityEvent("dev_event", AnalyticsSDK::GetProperties(Kingdom, Kingdom, {}, {}, {}, {}, {}, grantedEvents));
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.GrantSilentRewardsIfEligible");
}

}
