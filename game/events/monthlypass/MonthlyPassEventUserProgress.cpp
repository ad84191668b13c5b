#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"

#include "game/foundation/EventClock.h"
#include "game/playerdata/ServerConfig.h"

using enum MilestoneRewardStatus;
using enum MonthlyPassRewardType;

bool MonthlyPassEventUserProgress::HasEventTimerEnded() const {
    return EndTime() != DateTime::Min && EventClock::Now() > EndTime();
}

bool MonthlyPassEventUserProgress::ShouldShowOpenIconState() const {
    if (MilestoneRequirementAchieved != 0 || HasEventTimerEnded()) return false;
    return LastViewedMilestoneProgressIndex() < NumberOfMilestonesCompleted();
}

MilestoneRewardStatus MonthlyPassEventUserProgress::StatusOf(MonthlyPassRewardType row, int order) const {
    const auto& states = row == FREE ? FreeRewardsStatus : VIPRewardsStatus;
    return states.Has(order - 1) ? states[order - 1] : UNACHIEVED;
}

void MonthlyPassEventUserProgress::SetStatus(MonthlyPassRewardType row, int order, MilestoneRewardStatus status) {
    auto& states = row == FREE ? FreeRewardsStatus : VIPRewardsStatus;
    if (states.Has(order - 1)) states[order - 1] = status;
}

bool MonthlyPassEventUserProgress::CanClaim(MonthlyPassRewardType row, int order) const {
    return StatusOf(row, order) == ACHIEVED && (row == FREE || HasPurchasedPass);
}

int MonthlyPassEventUserProgress::GetNumberOfPendingRewardsToBeClaimed() const {
    return static_cast<int>(std::ranges::count(FreeRewardsStatus, ACHIEVED) +
                            (HasPurchasedPass ? std::ranges::count(VIPRewardsStatus, ACHIEVED) : 0));
}

void MonthlyPassEventUserProgress::MarkUserHasClaimedRewards() {
    HasCollectedUnclaimedRewards = true;
    ServerConfig::Instance->SaveLocalData();
}
