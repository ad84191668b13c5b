#include <algorithm>

#include "game/events/Milestone.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/foundation/constants/Rewards.h"
#include "game/meta/gifts/SilentClaims.h"

namespace LapserGiftV2Helper {

void MarkAllMilestonesAsClaimed(MonthlyPassEventUserProgress& progress) {
    for (auto* track : {&progress.FreeRewardsStatus, &progress.VIPRewardsStatus})
        std::ranges::replace(*track, MilestoneRewardStatus::ACHIEVED, MilestoneRewardStatus::CLAIMED);
    progress.LastViewedBonusBankMilestoneProgress = progress.CurrentBonusBankMilestoneOrder;
    progress.LastViewedMilestoneValue = static_cast<float>(progress.CurrentMilestoneOrder - 1);
}

bool GrantMonthlyPassRewardsSilently() {
    const auto& pass = MonthlyPassEventController::Instance;
    const auto progress = pass ? pass->GetUserEventProgress() : nullptr;
    if (!progress || !pass->HasEventTimerEnded() || progress->HasCollectedUnclaimedRewards) return false;
    List<Milestone> owed = pass->GetListOfUnclaimedRewards();
    if (progress->ShouldShowVault()) {  // which will never open now
        Milestone& bank = owed.emplace_back();
        bank.MilestoneReward = Constants::Rewards::COINS;
        bank.MilestoneRewardQuantity = std::exchange(progress->TotalCoinsCollectedInBonusBank, 0);
    }
    const bool granted = Grant(owed);
    if (granted) MarkAllMilestonesAsClaimed(*progress);
    pass->MarkUserHasClaimedRewards();
    return granted;
}

}
