#include "game/events/skydash/SkyDashEventUserProgress.h"

#include <algorithm>

#include "game/events/shared/EventTimer.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerConfig.h"

bool SkyDashEventUserProgress::IsEventOver() const {
    return EndTime() == DateTime::Min || HasCollectedUnclaimedRewards || EventTimer::HasEndedUnplayed(*this);
}
bool SkyDashEventUserProgress::HasEventTimerEnded() const { return EndTime() != DateTime::Min && IsEventTimeOver(); }

int SkyDashEventUserProgress::GetNumberOfPendingRewardsToBeClaimed() const {
    return int(std::ranges::count(MilestoneRewardsStatus, MilestoneRewardStatus::ACHIEVED));
}

bool SkyDashEventUserProgress::AreAllMilestonesClaimed() const {
    const int needed = std::min(Constants::Size::SKYDASH_MILESTONES_TO_WIN, MilestoneRewardsStatus.Count());
    return needed > 0 && std::ranges::count(MilestoneRewardsStatus, MilestoneRewardStatus::CLAIMED) == needed;
}

void SkyDashEventUserProgress::MarkUserHasClaimedRewards() {
    HasCollectedUnclaimedRewards = true;
    ServerConfig::Instance->SaveLocalData();
}

std::string SkyDashEventUserProgress::GetEventId() const { return Id + "_" + std::to_string(EventInstanceId); }
