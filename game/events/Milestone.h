#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/MilestoneReward.h"

// One step on the way through a live event: how much of what it takes, and what it gives.
struct Milestone {
    int MilestoneOrder = 0;  // counts from 1
    int MilestoneRequirement = 0;
    std::string MilestoneRequirementCurrency;  // "red_cards", "trophies" or "diamond"
    std::string MilestoneReward;
    List<std::string> NestedRewards;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;
    int MilestoneRewardQuantity = 0;  // seconds, for a timed reward
    List<int> NestedRewardsQuantity;
    std::optional<Zadivavor::RewardByUserType> RewardByUserType;
    bool IsOptional = false;

    bool IsRewardTypeCoin() const;
    bool IsRewardTypeChest() const;
    bool IsRewardTypeEnvelope() const;
    bool IsRewardTypeOfCollection() const;  // a chest or a bundle
    bool IsTimedReward() const;
    std::string GetDisplayCount() const;
    std::string GetNestedRewardDisplayCount(int index) const;  // empty when there is no such reward

    FIELDS(MilestoneOrder, MilestoneRequirement, (MilestoneRequirementCurrency, Style(EmptyAsNull)),
           (MilestoneReward, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)), MilestoneRewardType,
           MilestoneRewardQuantity, (NestedRewardsQuantity, Style(EmptyAsNull)), RewardByUserType, IsOptional)
};
