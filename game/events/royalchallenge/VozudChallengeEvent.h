#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

struct LeaderboardRewardItemV2 {
    std::string RewardName;
    int RewardValue = 0;

    FIELDS(RewardName, RewardValue)
};

// One reward; where it has variants by the player's economy, SetRewardsForUser writes the right one into it.
struct LeaderboardRewardItem {
    std::string RewardName;
    int RewardValue = 0;  // seconds, for a timed reward
    bool IsOptionalReward = false;
    std::optional<LeaderboardRewardItemV2> BuyInRewardItem, NoBuyInRewardItem, NoBuyInWithLivesRewardItem, DefaultRewardItem;

    bool IsRewardTypeCoin() const;
    bool IsRewardTypeInfiniteLife() const;
    bool IsTimedReward() const;
    std::string GetDisplayCount() const;

    FIELDS((RewardName, Style(EmptyAsNull)), RewardValue, IsOptionalReward, BuyInRewardItem, NoBuyInRewardItem,
           NoBuyInWithLivesRewardItem, DefaultRewardItem)
};

// What one rank wins.
struct LeaderboardReward {
    int Rank = 0;
    List<LeaderboardRewardItem> Rewards;
    List<OptionalMilestone> OptionalRewards;

    FIELDS(Rank, Rewards, OptionalRewards)
};

// A leaderboard of the trophies that won levels bring.
struct VozudChallengeEvent : EventBase {
    using Table = List<Shared<LeaderboardReward>>;
    using Items = List<LeaderboardRewardItem>;

    // Prizes by rank, and for those whose rank has none: the first scheme in both economies, and the second, which holds if it
    // has any rows.
    Table Rewards, NoBuyInRewards, RewardsV2;
    Items ParticipationRewards, NoBuyInParticipationRewards, ParticipationRewardsV2;
    Table EventRewardsV2;  // the rows of RewardsV2, once their optional rewards are in
    Items EntryReward;     // only the first is given

    void JoinEvent() override;
    void SetUserProgress() override;
    bool PaysByRank() const override { return true; }
    bool IsHelpedBy2x() const override;
    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;
    std::string DooberSprite() const override;

    const Table& GetRewardsV2() const { return EventRewardsV2.empty() ? RewardsV2 : EventRewardsV2; }
    Items GetLeaderboardReward(int rank) const;

    FIELDS_AFTER(EventBase, Rewards, RewardsV2, EventRewardsV2, ParticipationRewards, ParticipationRewardsV2, EntryReward,
                 NoBuyInRewards, NoBuyInParticipationRewards)
};
