#include <algorithm>

#include "game/events/Milestone.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/meta/gifts/SilentClaims.h"

namespace LapserGiftV2Helper {

static Shared<SkyDashEventUserProgress> Ride() {
    const auto& dash = SkyDashEventController::Instance;
    return dash ? dash->GetUserEventProgress() : nullptr;
}

void MarkCompletedSkyDashMilestonesAsClaimed(SkyDashEventUserProgress& progress, const List<Milestone>& milestones) {
    const int before = progress.CurrentMilestoneIndex - 1;
    const bool isCurrentReached =
        milestones.Has(before) && progress.CurrentMilestoneRequirementAchieved == milestones[before].MilestoneRequirement;
    std::fill_n(progress.MilestoneRewardsStatus.begin(),
                std::min(before + isCurrentReached, progress.MilestoneRewardsStatus.Count()), MilestoneRewardStatus::CLAIMED);
    progress.LastViewedMilestone = progress.CurrentMilestoneIndex;
    progress.LastViewedMilestoneLevel = progress.CurrentMilestoneRequirementAchieved;
}

bool GrantSkyDashRewardsSilently() {
    const auto& dash = SkyDashEventController::Instance;
    const auto progress = Ride();
    if (!progress || progress->HasCollectedUnclaimedRewards || dash->GetNumberOfUnclaimedRewardMilestones() < 1) return false;
    const bool granted = Grant(dash->GetListOfUnclaimedRewards());
    if (granted) MarkCompletedSkyDashMilestonesAsClaimed(*progress, dash->GetMilestones());
    dash->MarkUserHasClaimedRewards();
    return granted;
}

void SuppressSkyDashXLStartPopups() {
    if (const auto progress = Ride()) progress->ShouldShowXLFtue = progress->ShouldShowXLMotd = false;
}

}
