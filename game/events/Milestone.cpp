#include "game/events/Milestone.h"

#include "game/rewards/RewardHelper.h"

bool Milestone::IsRewardTypeCoin() const { return RewardHelper::IsRewardTypeCoin(MilestoneReward); }
bool Milestone::IsRewardTypeChest() const { return RewardHelper::IsRewardTypeChest(MilestoneReward); }
bool Milestone::IsRewardTypeEnvelope() const { return RewardHelper::IsRewardTypeStampEnvelope(MilestoneReward); }
bool Milestone::IsRewardTypeOfCollection() const {
    return IsRewardTypeChest() || RewardHelper::IsRewardTypeBundle(MilestoneReward);
}
bool Milestone::IsTimedReward() const { return RewardHelper::IsTimedReward(MilestoneReward); }

std::string Milestone::GetDisplayCount() const { return RewardHelper::GetDisplayCount(MilestoneReward, MilestoneRewardQuantity); }

std::string Milestone::GetNestedRewardDisplayCount(int index) const {
    if (!NestedRewards.Has(index) || !NestedRewardsQuantity.Has(index)) return "";
    return RewardHelper::GetDisplayCount(NestedRewards[index], NestedRewardsQuantity[index]);
}
