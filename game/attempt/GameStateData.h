#pragma once

#include <cstdint>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct PavedPathDetails;

ENUM(LevelBlocker, SCROLLABLE_LEVEL, BALLOON_BASKET, KITE_BLOCKER, ROPE_LEVEL, TRAIN_LEVEL)
ENUM(BallonBasketState, STARTED, COMPLETED)
ENUM(CardType, NORMAL_CARD, WILD_CARD, DOUBLE_VALUE_CARD, TINT_CARD, COLOR_WILD, WINDMILL_CARD, FIRE_CARD, BLANK_CARD)

// The reward on the streak meter, and the cards of the run that leads to it.
struct StreakInfo {
    int RewardType = 0;
    int RewardQuantity = 0;
    int ItemCount = 0;
    int Item1 = -1, Item2 = -1, Item3 = -1, Item4 = -1, Item5 = -1;

    int GetItem(int index) const;
};

// A card of the waste pile.
struct HeadCard {
    int CardType = 0;
    int CardTypeValue = -1;  // the tint of a tinted card, the colour of a colour wild
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
};

struct TalonCard {
    int Id = 0;  // of the card's object, while the level runs
    int CardType = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;  // it has no slot: 1 when the layout gives its value, else 0
    bool IsRevealed = false;
};

struct BoardCard {
    int Id = 0;
    int ObstacleType = 0;  // with its value and state, as GameStateHelper writes them
    int ObstacleValue = 0;
    int ObstacleState = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;
    bool IsRevealed = false;
};

struct BallonBasketCard {
    int Id = 0;  // of the balloon's object
    int CardType = 0;
    int CardNumber = 0;
    int CardSuitType = 0;
    int CardIndex = 0;  // counts the balloons
    bool IsRevealed = false;
    bool IsUsed = false;
};

struct BallonBasketInfo {
    List<BallonBasketCard> BallonBasketCards;
    int State = 0;
};

// A cloud and the kites that still hold it.
struct KitCloudInfo {
    int CloudId = 0;
    List<int> KiteIds;
};

// All that is needed to rebuild a level where the player left it.
struct GameStateData {
    int IsLevelLoaded = 0;           // the cards are dealt; before that there are none to save
    int IsSegmentLoaded = 0;         // the table of the present train segment is dealt
    int RestoreCount = 0;            // how often this attempt was rebuilt
    std::int64_t SaveStateTime = 0;  // a DateTime in its binary form
    int LevelIndex = 0;
    StreakInfo Streak;

    // What the player has
    int WalletCoinCount = 0;  // won in this level
    int WildCardCount = 0;
    int UndoCount = 0;
    int TotalCoins = 0;

    List<int> LevelBlockers;
    int TrainLevelSegmentIndex = 0;
    int TrainLevelTotalTracksCollected = 0;  // in this segment
    int MonthlyPassAutoPopupPowerUpsAndBoostersCount = 0;

    // What the attempt has used
    int PowerUsedCount = 0;
    int IsPlus5Used = 0;
    int Extra3CardAdWatchedCount = 0;
    int MoveNumber = 0;
    int Plus5CardCount = 0;
    int UsedUndoCount = 0;      // bought
    int UsedWildCardCount = 0;  // bought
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
