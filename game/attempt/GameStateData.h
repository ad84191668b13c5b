#pragma once

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct PavedPathDetails;

ENUM(LevelBlocker, SCROLLABLE_LEVEL, BALLOON_BASKET, KITE_BLOCKER, ROPE_LEVEL, TRAIN_LEVEL)
ENUM(BallonBasketState, STARTED, COMPLETED)

struct BoardCard {
    int ObstacleType = 0;
    int ObstacleValue = 0;
    int CardIndex = 0;
};

struct BallonBasketInfo {
    int State = 0;
};

struct KitCloudInfo {
    int CloudId = 0;
    List<int> KiteIds;
};

// A level as it was when the app was closed.
struct GameStateData {
    int IsLevelLoaded = 0;
    List<BoardCard> BoardCards;
    ::BallonBasketInfo BallonBasketInfo;
    List<KitCloudInfo> KiteCloudInfo;
    Shared<::PavedPathDetails> PavedPathDetails;
};
