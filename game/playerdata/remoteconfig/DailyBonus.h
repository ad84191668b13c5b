#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/UserType.h"

namespace FirebaseData {

struct LevelRange {
    int minLevel = 0;
    std::optional<int> maxLevel;  // absent: no end
    std::string rewardName;
    int rewardQuantity = 0;
    int rewardTime = 0;
    float rewardMultiple = 1;

    bool Holds(int level) const { return minLevel <= level && (!maxLevel || level <= *maxLevel); }

    FIELDS(minLevel, maxLevel, rewardName, rewardQuantity, rewardTime, rewardMultiple)
};

struct DailyBonusRewardV2 {
    std::string rewardName;
    int rewardQuantity = 0;
    int rewardTime = 0;
    float rewardMultiple = 1;
    List<LevelRange> levelRanges;

    FIELDS(rewardName, rewardQuantity, rewardTime, rewardMultiple, levelRanges)
};

// One reward of a day. Who the player is and how far they came decide what it is in the end: after SetRewardByUserType and
// SetRewardByLevel the first four members say it.
struct DailyBonusReward {
    std::string rewardName;
    int rewardQuantity = 0;
    int rewardTime = 0;        // seconds, of a timed reward
    float rewardMultiple = 1;  // of coins, in entry costs of the level
    std::optional<DailyBonusRewardV2> BuyInUserReward;
    std::optional<DailyBonusRewardV2> NoBuyInUserReward;
    std::optional<DailyBonusRewardV2> NoBuyInUserWithLivesReward;
    std::optional<DailyBonusRewardV2> DefaultReward;
    List<LevelRange> levelRanges;

    void SetRewardByUserType(UserType userType);
    void SetRewardByLevel(int level);

    bool IsRewardTypeCoin() const;
    bool IsRewardTypeInfiniteLife() const;
    bool IsTimedReward() const;

    int GetRewardCount() const;
    std::string GetDisplayCount() const;

    FIELDS(rewardName, rewardQuantity, rewardTime, rewardMultiple, BuyInUserReward, NoBuyInUserReward, NoBuyInUserWithLivesReward,
           DefaultReward, levelRanges)

private:
    std::optional<DailyBonusRewardV2> currentVariant;
};

// The rewards for coming back on so many days in a row.
struct DailyBonus {
    int streak = 0;
    List<DailyBonusReward> rewards;

    void SetupRewardsByUserType(UserType userType);
    void SetRewardByLevel(int level);

    FIELDS(streak, rewards)
};

}
