#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/MilestoneReward.h"

// One pack on the track of the movie night: its reward and the tickets it adds.
struct MovieNightPack {
    int MilestoneOrder = 0;  // counts from 1
    std::string MilestoneReward;
    List<std::string> NestedRewards;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;
    int MilestoneRewardQuantity = 0;
    List<int> NestedRewardsQuantity;
    std::optional<Zadivavor::RewardByUserType> RewardByUserType;
    int TicketCount = 0;

    FIELDS(MilestoneOrder, (MilestoneReward, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)), MilestoneRewardType,
           MilestoneRewardQuantity, (NestedRewardsQuantity, Style(EmptyAsNull)), RewardByUserType, TicketCount)
};
