#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/EventRewardCollectionType.h"

// A reward of a live event: a reward name and its quantity, or several inside a chest or bundle.
struct MilestoneReward {
    std::string RewardName;
    List<std::string> NestedRewards;
    int MilestoneRequirement = 0;
    int MilestoneRewardQuantity = 0;  // seconds, for a timed reward
    List<int> NestedRewardsQuantity;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;

    FIELDS((RewardName, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)), MilestoneRequirement, MilestoneRewardQuantity,
           (NestedRewardsQuantity, Style(EmptyAsNull)), MilestoneRewardType)
};

namespace Zadivavor {

// The same reward as players of each economy get it.
struct RewardByUserType {
    std::optional<MilestoneReward> BuyInUser;
    std::optional<MilestoneReward> NoBuyInUser;
    std::optional<MilestoneReward> NoBuyInUserWithLives;
    std::optional<MilestoneReward> EarlyLevelsWithLives;
    std::optional<MilestoneReward> Default;

    FIELDS(BuyInUser, NoBuyInUser, NoBuyInUserWithLives, EarlyLevelsWithLives, Default)
};

}
