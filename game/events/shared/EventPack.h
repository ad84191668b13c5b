#pragma once

#include "game/events/Milestone.h"
#include "game/rewards/Reward.h"

// A step of an event that asks for nothing but its turn: one reward, a bundle or a chest.
struct EventPack : Milestone {
    bool IsChest() const;  // by its type or by its name
    bool IsBundle() const;
    List<Reward> Rewards() const;
    bool DoesPackHaveEnvelopeReward() const;

    FIELDS(MilestoneOrder, (MilestoneReward, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)), MilestoneRewardType,
           MilestoneRewardQuantity, (NestedRewardsQuantity, Style(EmptyAsNull)), RewardByUserType)
};

// One wild card, for a place on a trail that has no pack
template <class Pack>
Pack StandByPack() {
    Pack pack;
    pack.MilestoneReward = "wild";
    pack.MilestoneRewardQuantity = 1;
    return pack;
}
