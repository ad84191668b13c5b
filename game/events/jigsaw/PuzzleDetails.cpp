/*
 * Holds what a puzzle pays in two layers: the fields, which are read for paying and showing, and
 * own_, the reward without its optional additions. SetReward fills both. Join and ReplaceNested
 * change the fields alone, so DropOptionalRewards can copy own_ back over them. The getters at the
 * end read only the fields, and so reflect whichever layer was applied last.
 */
#include "game/events/jigsaw/PuzzleDetails.h"

#include "game/events/shared/MilestoneRewards.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Rewards.h"
#include "game/rewards/RewardHelper.h"

// The name is passed separately because MilestoneReward and Milestone call it differently, while
// their other four members match.
void PuzzleDetails::Take(const std::string& name, const auto& reward) {
    RewardName = name;
    NestedRewards = reward.NestedRewards;
    NestedRewardsQuantity = reward.NestedRewardsQuantity;
    MilestoneRewardQuantity = reward.MilestoneRewardQuantity;
    MilestoneRewardType = reward.MilestoneRewardType;
}

Milestone PuzzleDetails::AsMilestone() const {
    return {.MilestoneReward = RewardName,
            .NestedRewards = NestedRewards,
            .MilestoneRewardType = MilestoneRewardType,
            .MilestoneRewardQuantity = MilestoneRewardQuantity,
            .NestedRewardsQuantity = NestedRewardsQuantity};
}

void PuzzleDetails::SetReward(const MilestoneReward& reward) {
    own_ = reward;
    Take(reward.RewardName, reward);
}

// Without own_, the present fields become the base. So on a puzzle that never went through
// SetReward this must run before the first Join or ReplaceNested, or the optional reward would be
// kept as its own.
void PuzzleDetails::DropOptionalRewards() {
    if (own_) return Take(own_->RewardName, *own_);
    own_ = MilestoneReward{RewardName, NestedRewards, 0, MilestoneRewardQuantity, NestedRewardsQuantity, MilestoneRewardType};
}

// Goes through a Milestone and back, since the shared joining rules work on that type; own_ stays
// as it was.
void PuzzleDetails::Join(const OptionalMilestone& optional) {
    Milestone joined = AsMilestone();
    MilestoneRewards::Join(joined, optional);
    Take(joined.MilestoneReward, joined);
}

// Orders count from 1: order 2 replaces the entry at index 1. An order beyond the list changes
// nothing.
void PuzzleDetails::ReplaceNested(const OptionalMilestone& optional) {
    const int place = optional.MilestoneOrder - 1;
    if (!NestedRewards.Has(place)) return;
    NestedRewards[place] = optional.MilestoneReward;
    NestedRewardsQuantity[place] = optional.MilestoneRewardQuantity;
}

// Nested rewards stand in place of the single one: when there are any, RewardName is not listed.
List<Reward> PuzzleDetails::Rewards() const {
    List<Reward> rewards = NestedRewards.empty() ? List<Reward>{{RewardName, MilestoneRewardQuantity}}
                                                 : Reward::AllOf(NestedRewards, NestedRewardsQuantity);
    // Only the copies are renamed; the fields keep the coin size that was configured.
    for (Reward& reward : rewards)
        if (RewardHelper::IsRewardTypeCoin(reward.Name)) reward.Name = Constants::Rewards::COINS;
    return rewards;
}

std::string PuzzleDetails::GetDisplayCount(const std::string& rewardName, int quantity) {
    return RewardHelper::IsRewardTypeCoin(rewardName) ? Money::ToMoney(quantity, MoneyFormatSeperator::Comma)
                                                      : RewardHelper::GetDisplayCount(rewardName, quantity);
}

std::string PuzzleDetails::GetNestedRewardDisplayCount(int index) const {
    const bool isThere = NestedRewards.Has(index) && NestedRewardsQuantity.Has(index);
    return isThere ? GetDisplayCount(NestedRewards[index], NestedRewardsQuantity[index]) : "";
}
