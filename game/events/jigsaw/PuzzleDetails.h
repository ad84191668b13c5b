#pragma once

#include <optional>
#include <string>

#include "game/events/OptionalMilestone.h"
#include "game/events/jigsaw/PuzzleMatrixHelper.h"
#include "game/rewards/Reward.h"

// One puzzle of a run: what its pieces cost and what it pays. The nested rewards of the last one are the grand prize.
struct PuzzleDetails {
    int Order = 0;  // counts from 1
    PieceMatrix PieceRequirements;
    std::string RewardName;
    List<std::string> NestedRewards;
    int MilestoneRewardQuantity = 0;
    List<int> NestedRewardsQuantity;
    EventRewardCollectionType MilestoneRewardType = EventRewardCollectionType::AdHoc;
    std::optional<Zadivavor::RewardByUserType> RewardByUserType;

    // ---- What it pays ----

    void SetReward(const MilestoneReward& reward);
    void Join(const OptionalMilestone& optional);           // into its chest or bundle; a single reward becomes a bundle
    void ReplaceNested(const OptionalMilestone& optional);  // at the place that its order names
    void DropOptionalRewards();

    List<Reward> Rewards() const;  // coins of any size are "coins"

    // ---- How that is written: "30m", "1,500", "x2" ----

    static std::string GetDisplayCount(const std::string& rewardName, int quantity);
    std::string GetDisplayCount() const { return GetDisplayCount(RewardName, MilestoneRewardQuantity); }
    std::string GetNestedRewardDisplayCount(int index) const;  // empty when there is no such reward

    FIELDS(Order, PieceRequirements, (RewardName, Style(EmptyAsNull)), (NestedRewards, Style(EmptyAsNull)),
           MilestoneRewardQuantity, (NestedRewardsQuantity, Style(EmptyAsNull)), MilestoneRewardType, RewardByUserType)

private:
    Milestone AsMilestone() const;
    void Take(const std::string& name, const auto& reward);

    std::optional<MilestoneReward> own_;  // without the optional ones
};
