#include "game/events/stamps/PackReward.h"

#include "game/foundation/Money.h"
#include "game/rewards/RewardHelper.h"

void PackReward::Assign(const MilestoneReward& variant) {
    RewardName = variant.RewardName;
    NestedRewards = variant.NestedRewards;
    MilestoneRewardQuantity = variant.MilestoneRewardQuantity;
    NestedRewardsQuantity = variant.NestedRewardsQuantity;
    MilestoneRewardType = variant.MilestoneRewardType;
}

List<Reward> PackReward::Contents() const {
    if (NestedRewards.empty()) return {{RewardName, MilestoneRewardQuantity}};
    return Reward::AllOf(NestedRewards, NestedRewardsQuantity);
}

bool PackReward::IsRewardTypeCoin() const { return RewardHelper::IsRewardTypeCoin(RewardName); }

std::string PackReward::GetDisplayCount(const std::string& rewardName, int rewardQuantity) {
    if (RewardHelper::IsRewardTypeCoin(rewardName)) return Money::ToMoney(rewardQuantity, MoneyFormatSeperator::Comma);
    return GetTooltipDisplayCount(rewardName, rewardQuantity);
}

std::string PackReward::GetTooltipDisplayCount(const std::string& rewardName, int rewardQuantity) {
    return RewardHelper::GetDisplayCount(rewardName, rewardQuantity);
}

std::string PackReward::GetNestedRewardDisplayCount(int index, bool isForTooltip) const {
    if (!NestedRewards.Has(index) || !NestedRewardsQuantity.Has(index)) return "";
    return isForTooltip ? GetTooltipDisplayCount(NestedRewards[index], NestedRewardsQuantity[index])
                        : GetDisplayCount(NestedRewards[index], NestedRewardsQuantity[index]);
}
