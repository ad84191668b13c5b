#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/OptionalMilestone.h"

// The prizes of the league, as its definition lists them.

struct VezavOrerezRewardItemV2 {
    std::string RewardName;
    int RewardValue = 0;

    FIELDS((RewardName, Key("rn")), (RewardValue, Key("rv")))
};

struct VezavOrerezRewardItem {
    std::optional<VezavOrerezRewardItemV2> DefaultRewardItem, BuyInRewardItem, NoBuyInRewardItem, NoBuyInWithLivesRewardItem;

    // What it is for this player
    std::string RewardName;
    int RewardValue = 0;
    bool IsOptionalReward = false;

    FIELDS((DefaultRewardItem, Key("dri")), (BuyInRewardItem, Key("bri")), (NoBuyInRewardItem, Key("nbri")),
           (NoBuyInWithLivesRewardItem, Key("nblri")))
};

struct VezavOrerezMilestoneReward {
    std::string RewardName;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;
    int MilestoneRewardQuantity = 0;

    FIELDS((RewardName, Key("rn")), (MilestoneRewardType, Key("mrt")), (MilestoneRewardQuantity, Key("mrq")))
};

struct VezavOrerezRewardByUserType {
    std::optional<VezavOrerezMilestoneReward> Default, BuyInUser, NoBuyInUser, NoBuyInUserWithLives, EarlyLevelsWithLives;

    FIELDS((Default, Key("df")), (BuyInUser, Key("biu")), (NoBuyInUser, Key("nbiu")), (NoBuyInUserWithLives, Key("nbiuwl")),
           (EarlyLevelsWithLives, Key("elwl")))
};

struct VezavOrerezCondition {
    OptionalMilestoneConditionType Type = OptionalMilestoneConditionType::Event;
    std::string EventId;

    FIELDS((Type, Key("tp")), (EventId, Key("eid")))
};

// Comes with a rank's prize while another event runs.
struct VezavOrerezOptionalReward {
    std::optional<VezavOrerezCondition> Condition;
    std::optional<VezavOrerezRewardByUserType> RewardByUserType;

    // What it is for this player
    std::string MilestoneReward;
    int MilestoneRewardQuantity = 0;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;

    FIELDS((Condition, Key("cd")), (RewardByUserType, Key("rbut")))
};

struct VezavOrerezReward {
    int Rank = 0;
    List<VezavOrerezRewardItem> Rewards;
    List<VezavOrerezOptionalReward> OptionalRewards;

    FIELDS((Rank, Key("rk")), (Rewards, Key("rw")), (OptionalRewards, Key("orw")))
};
