#pragma once

#include <cstdint>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct PavedPathDetails;

ENUM(LevelBlocker, SCROLLABLE_LEVEL, BALLOON_BASKET, KITE_BLOCKER, ROPE_LEVEL, TRAIN_LEVEL)
ENUM(BallonBasketState, STARTED, COMPLETED)
ENUM(CardType, NORMAL_CARD, WILD_CARD, DOUBLE_VALUE_CARD, TINT_CARD, COLOR_WILD, WINDMILL_CARD)

// The prize of the streak meter, and what it has collected.
struct StreakInfo {
    int RewardType = 0;
    int RewardQuantity = 0;
    int ItemCount = 0;
    int Item1 = -1, Item2 = -1, Item3 = -1, Item4 = -1, Item5 = -1;

    int Item(int index) const { return (&Item1)[index]; }
};

struct HeadCard {
    int CardType = 0;
    int CardTypeValue = -1;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
};

struct TalonCard {
    int Id = 0;
    int CardType = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
    bool IsRevealed = false;
};

struct BoardCard {
    int Id = 0;
    int ObstacleType = 0;
    int ObstacleValue = 0;
    int ObstacleState = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
    bool IsRevealed = false;
};

struct BallonBasketCard {
    int Id = 0;
    int CardType = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
    bool IsRevealed = false;
    bool IsUsed = false;
};

struct BallonBasketInfo {
    List<BallonBasketCard> BallonBasketCards;
    int State = 0;
};

struct KitCloudInfo {
    int CloudId = 0;
    List<int> KiteIds;
};

// A level as it was when the app was closed.
struct GameStateData {
    int IsLevelLoaded = 0;
    int IsSegmentLoaded = 0;
    int RestoreCount = 0;
    std::int64_t SaveStateTime = 0;
    int LevelIndex = 0;
    StreakInfo Streak;
    int WalletCoinCount = 0;
    int WildCardCount = 0;
    int UndoCount = 0;
    int TotalCoins = 0;
    List<int> LevelBlockers;
    int TrainLevelSegmentIndex = 0;
    int TrainLevelTotalTracksCollected = 0;
    int MonthlyPassAutoPopupPowerUpsAndBoostersCount = 0;
    int PowerUsedCount = 0;
    int IsPlus5Used = 0;
    int Extra3CardAdWatchedCount = 0;
    int MoveNumber = 0;
    int Plus5CardCount = 0;
    int UsedUndoCount = 0;
    int UsedWildCardCount = 0;
    int InvalidMoveCount = 0;
    int IsWildRushRewardGiven = 0;
    int NonMatchCards = 0;
    int TrainRaceTicketBuffer = 0;
    List<HeadCard> HeadCards;    // the waste pile, oldest first, at most 5
    List<TalonCard> TalonCards;  // from the bottom
    List<BoardCard> BoardCards;  // those still on the table
    ::BallonBasketInfo BallonBasketInfo;
    List<KitCloudInfo> KiteCloudInfo;
    Shared<::PavedPathDetails> PavedPathDetails;
};
