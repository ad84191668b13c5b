#pragma once

#include <optional>
#include <string>

#include "game/events/MilestoneReward.h"
#include "game/rewards/Reward.h"

// What a pack of stamps, a chest or a station of the train race pays.
struct PackReward {
    std::string RewardName;
    List<std::string> NestedRewards;
    int MilestoneRewardQuantity = 0;  // seconds, for a timed reward
    List<int> NestedRewardsQuantity;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;
    std::optional<Zadivavor::RewardByUserType> RewardByUserType;  // the members above are those of one of these

    void Assign(const MilestoneReward& variant);
    List<Reward> Contents() const;  // for Pay: the nested rewards, or else its own
    bool IsRewardTypeCoin() const;

    // "90m", "1,500", "x2"; in a tooltip "1.5K"
    static std::string GetDisplayCount(const std::string& rewardName, int rewardQuantity);
    static std::string GetTooltipDisplayCount(const std::string& rewardName, int rewardQuantity);
    std::string GetDisplayCount() const { return GetDisplayCount(RewardName, MilestoneRewardQuantity); }
    std::string GetTooltipDisplayCount() const { return GetTooltipDisplayCount(RewardName, MilestoneRewardQuantity); }
    std::string GetNestedRewardDisplayCount(int index, bool isForTooltip) const;  // empty when there is no such reward

    FIELDS((RewardName, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)), MilestoneRewardQuantity,
           (NestedRewardsQuantity, Style(EmptyAsNull)), MilestoneRewardType, RewardByUserType)
};
