/*
 * Describes the castle areas and the rewards for finishing them. An area carries base lists of
 * nested rewards plus optional variants for players without buy-in, and a choice by user type
 * copies a variant over the base lists. Optional milestones are then added to those same lists.
 */
#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/OptionalMilestone.h"
#include "game/playerdata/UserType.h"

namespace FirebaseData {

struct AreaRewardDataV2 {
    List<std::string> NestedRewards;
    // Matched with the names by position, so both lists must keep equal length and order.
    List<int> NestedRewardsQuantity;

    FIELDS(NestedRewards, NestedRewardsQuantity)
};

// What a finished castle area gives.
struct AreaRewardData {
    int AreaOrder = 0;
    std::string AreaReward;
    std::string AreaRewardType;
    int AreaRewardQuantity = 0;
    List<std::string> NestedRewards;
    List<int> NestedRewardsQuantity;  // by position
    std::optional<AreaRewardDataV2> NoBuyInUserReward;
    std::optional<AreaRewardDataV2> NoBuyInUserWithLivesReward;
    List<OptionalMilestone> OptionalMilestones;  // more rewards while another event runs

    void SetNestedRewardByUserType(UserType userType);
    // With true, a milestone without a condition is passed over too.
    void AddOptionalRewards(bool onlyWhileEventRuns);

    FIELDS(AreaOrder, AreaReward, AreaRewardType, AreaRewardQuantity, NestedRewards, NestedRewardsQuantity, NoBuyInUserReward,
           NoBuyInUserWithLivesReward, OptionalMilestones)
};

struct AreaDataV2 {
    List<AreaRewardData> Areas;

    bool IsUsable() const { return !Areas.empty(); }

    FIELDS(Areas)
};

}
