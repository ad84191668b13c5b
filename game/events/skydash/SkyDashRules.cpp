#include "game/events/skydash/SkyDashRules.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/shared/XLCarryOver.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/Reward.h"
#include "game/rewards/RewardHelper.h"

namespace SkyDashRules {

using enum MilestoneRewardStatus;
using Progress = SkyDashEventUserProgress;

// ---- Where the player stands ----

bool& HasSeenTutorial() { return ServerDataConfig::Player().HasSeenSkyDashFTUI; }

bool IsTimeOver(const SkyDashEvent& dash) {
    const Progress& run = *dash.SkyDashProgress();
    return EventTimer::HasRunOut(run);
}

bool AreAllAchieved(const SkyDashEvent& dash) {
    const Progress& run = *dash.SkyDashProgress();
    const Milestone* current = dash.GetCurrentMilestone();
    return current && run.CurrentMilestoneIndex >= dash.GetMilestonesCount() &&
           run.CurrentMilestoneRequirementAchieved >= current->MilestoneRequirement;
}

// Their places in the list, from 0
static List<int> UnclaimedPlaces(const SkyDashEvent& dash) {
    const Progress& run = *dash.SkyDashProgress();
    List<int> places;
    const int full = std::min(run.NumberOfMilestonesCompleted() + AreAllAchieved(dash), dash.GetMilestonesCount());
    for (int place = 0; place < full; ++place)
        if (run.MilestoneRewardsStatus[place] != CLAIMED) places.Add(place);
    return places;
}

int CountUnclaimed(const SkyDashEvent& dash) { return UnclaimedPlaces(dash).Count(); }

bool AreAllRewardsClaimed(const Progress& run) { return run.HasCollectedAllRewards || run.AreAllMilestonesClaimed(); }

// ---- Wheels ----

void Join(const SkyDashEvent& dash) {
    Progress& run = *dash.SkyDashProgress();
    if (run.JoinTime() != DateTime::Min) return;
    dash.BeginRun();
    EventAnalytics::LogEventStart(dash);
    run.IsEventStarted = HasSeenTutorial();
}

List<int> AddWheels(const SkyDashEvent& dash, int wheels) {
    Progress& run = *dash.SkyDashProgress();
    List<int> filled;
    while (wheels > 0 && dash.GetCurrentMilestone() && !AreAllAchieved(dash)) {
        const int gap = dash.GetCurrentMilestone()->MilestoneRequirement - run.CurrentMilestoneRequirementAchieved;
        run.CurrentMilestoneRequirementAchieved += std::min(wheels, gap);
        if (wheels < gap) break;
        wheels -= gap;
        filled.Add(run.CurrentMilestoneIndex);
        if (run.CurrentMilestoneIndex < dash.GetMilestonesCount()) {
            ++run.CurrentMilestoneIndex;
            run.CurrentMilestoneRequirementAchieved = 0;
        }
    }
    return filled;
}

// ---- Rewards ----

static bool IsWithheld(const SkyDashEvent& dash, const Reward& reward) {
    const bool isPiece = RewardHelper::IsRewardTypeJigsawPuzzlePiece(reward.Name);
    if (!isPiece || EventManager::ShouldGrantJigsawPieces(dash.SkyDashProgress())) return false;
    const auto& jigsaw = JigsawEventController::Instance;
    EventAnalytics::LogRewardSkipped(dash, reward.Name, reward.Quantity, jigsaw ? jigsaw->GetNextEventStartDate() : "");
    return true;
}

List<Milestone> RewardsOf(const SkyDashEvent& dash, const Milestone& milestone) {
    List<Milestone> rewards;
    for (const Reward& reward : Reward::AllOf(milestone))
        if (!IsWithheld(dash, reward))
            rewards.Add({.MilestoneOrder = milestone.IsRewardTypeOfCollection() ? 0 : milestone.MilestoneOrder,
                         .MilestoneReward = RewardHelper::IsRewardTypeCoin(reward.Name) ? Constants::Rewards::COINS : reward.Name,
                         .MilestoneRewardType = milestone.MilestoneRewardType,
                         .MilestoneRewardQuantity = reward.Quantity});
    return rewards;
}

List<Milestone> UnclaimedRewards(const SkyDashEvent& dash) {
    List<Milestone> all;
    for (const int place : UnclaimedPlaces(dash)) {
        const Milestone& milestone = dash.GetMilestones()[place];
        for (Milestone reward : RewardsOf(dash, milestone)) {
            if (milestone.IsRewardTypeOfCollection()) reward.MilestoneRewardType = EventRewardCollectionType::AdHoc;
            all.Add(std::move(reward));
        }
    }
    return MilestoneRewards::MergedByName(all);
}

void MarkClaimed(const SkyDashEvent& dash, int milestoneOrder) {
    dash.SkyDashProgress()->MilestoneRewardsStatus[milestoneOrder - 1] = CLAIMED;
    if (milestoneOrder == dash.GetMilestonesCount()) XLCarryOver::EndLossStreak(dash.Id);
}

void MarkAllFullOnesClaimed(const SkyDashEvent& dash) {
    for (const int place : UnclaimedPlaces(dash)) dash.SkyDashProgress()->MilestoneRewardsStatus[place] = CLAIMED;
}

// ---- XL, and the end ----

// The calendar alone would find room in next week's run for a player who comes back then.
bool HasTimeForXL(const SkyDashEvent& dash) { return !IsTimeOver(dash) && EventManager::ShouldStartXLEvent(dash); }

bool IsXLDue(const SkyDashEvent& dash) { return AreAllAchieved(dash) && HasTimeForXL(dash); }

void StartInXLIfSticky(const SkyDashEvent& dash) try {
    Progress& run = *dash.SkyDashProgress();
    if (run.JoinTime() != DateTime::Min || dash.XLMilestones.empty() || !XLCarryOver::StartsInXL(dash.Id)) return;
    XLCarryOver::MarkBegunInXL(run);
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.CheckAndStartStickyXlVersion");
}

void MoveToXL(const SkyDashEvent& dash) {
    Progress& run = *dash.SkyDashProgress();
    EventAnalytics::LogEventEndWithoutLevel(dash, Constants::AnalyticsConstants::Home::ALL_MILESTONE_COMPLETE,
                                            run.CurrentMilestoneIndex);
    run.HasCollectedUnclaimedRewards = run.HasCollectedAllRewards = run.IsEventCompleted = false;
    run.CurrentMilestoneIndex = run.LastViewedMilestone = 1;
    run.CurrentMilestoneRequirementAchieved = run.LastViewedMilestoneLevel = 0;
    std::ranges::fill(run.MilestoneRewardsStatus, UNACHIEVED);
    XLCarryOver::MarkMovedToXL(run);
    EventAnalytics::LogEventStart(dash);
    ServerConfig::Instance->SaveLocalData();
}

void EndRun(const SkyDashEvent& dash) {
    Progress& run = *dash.SkyDashProgress();
    if (run.IsEventCompleted) return;
    try {
        if (run.IsXLVersionRunning) XLCarryOver::OnXLRunOver(dash.Id, AreAllRewardsClaimed(run));
    } catch (...) {
        AnalyticsSDK::LogException("SkyDashEventController.UpdateXlEventUserProgressOnEventOver");
    }
    run.HasCollectedAllRewards = run.IsEventCompleted = true;
    run.MarkUserHasClaimedRewards();
}

}
