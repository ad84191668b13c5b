#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// What a range of levels costs and pays. With the buy-in economy a level has an entry cost, and most prices and rewards are
// multiples of it; without it they stand here as they are.
struct LevelCostData {
    List<int> LevelRange;  // first and last level
    int LevelCost = 0;
    int WildCardsCost = 0;

    int FirstPlusFiveCardCost = 0;  // from here: buy-in only
    int FirstUndoCost = 0;
    List<float> ConsecutiveUndoCostMultiplier;  // for the second undo, and for every later one
    float xLevelReward = 0.8f;

    int RewardAds = 0;                // coins for watching an ad
    List<int> xRemainingCardRewards;  // coins for the first card left in the talon, and what each further card adds

    List<int> UndoCost;  // from here: without buy-in only. Prices by purchase; the last one stays
    int StreakReward = 0;
    List<int> PlusCards;
    int LevelReward = 0;
    List<int> ValidMove;

    bool IsRequireLevelFound(int level) const;
    int GetxRemainingCardRewardsStartValue() const;
    int GetxRemainingCardRewardsIncrementValue() const;
    int GetValidMoveStart() const;
    int GetValidMoveIncr() const;

    FIELDS((LevelRange, Key("lrange")), (LevelCost, Key("lc")), (WildCardsCost, Key("wcc")), (FirstPlusFiveCardCost, Key("fpcc")),
           (FirstUndoCost, Key("fuc")), (ConsecutiveUndoCostMultiplier, Key("cucm")), (xLevelReward, Key("xlr")),
           (RewardAds, Key("ra")), (xRemainingCardRewards, Key("xrcr")), (UndoCost, Key("uc")), (StreakReward, Key("sr")),
           (PlusCards, Key("pc")), (LevelReward, Key("lr")), (ValidMove, Key("vm")))
};

// What a balloon basket holds on levels of one kind: "L", "M", "H" or "D".
struct PrizeBasketRewardsPerLevel {
    std::string Type;
    List<std::string> Reward;
    List<int> Quantity;

    static PrizeBasketRewardsPerLevel DefaultRewardDetails();

    FIELDS((Type, Key("t")), (Reward, Key("r")), (Quantity, Key("q")))
};

// The prices and rewards of all levels.
struct Economy {
    int version = 1;
    List<LevelCostData> Levels;
    float xStreak = 0.2f;         // a streak's reward, in entry costs
    float xNextPlusCards = 1.5f;  // how fast extra cards grow dearer
    List<PrizeBasketRewardsPerLevel> PrizeBasketRewards;

    bool IsUsable() const { return !Levels.empty(); }
    int GetValues(int level, float multiple) const;
    bool HasEnoughCoinForStartLevel(int level, int coins) const;
    int UndoValues(int level, int purchase) const;
    int PlusFiveCards(int level, int purchases, int adsWatched) const;

    FIELDS((version, Key("v")), (Levels, Key("l")), (xStreak, Key("xs")), (xNextPlusCards, Key("xnpc")),
           (PrizeBasketRewards, Key("pbr")))
};

}
