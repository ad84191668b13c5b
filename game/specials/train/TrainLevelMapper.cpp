#include "game/specials/train/TrainLevelMapper.h"

#include "engine/motion/Animator.h"
#include "engine/motion/PositionConstraint.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"

COMPONENT(TrainLevelMapper);

void TrainLevelMapper::BindToControllers() try {
    GameUIManager& screen = *GameUIManager::Instance;
    screen.TrainLevelParent = Object();
    screen.TrainLevelContent = TrainLevelContent;
    screen.TrainLevelAnimator = TrainLevelAnimator;
    screen.TrainStations = TrainStations;
    screen.TrainIntermediates = TrainIntermediates;
    screen.TrainStationTrack = TrainStationTrack;
    screen.LastStretch = LastStretch;
    screen.LastStationCarpet = LastStationCarpet;
    BindDogPositionConstraint(screen);
    if (!GameManager::Instance) return;
    GameManager::Instance->TrainTrackPiles = TrainTrackPiles;
    GameManager::Instance->DefaultTrackPieceObjectsParent = DefaultTrackPieceObjectsParent;
} catch (...) {
    AnalyticsSDK::LogException("TrainLevelMapper.BindToControllers");
}

void TrainLevelMapper::BindDogPositionConstraint(GameUIManager& screen) try {
    if (!screen.DogObject) return;
    if (const Ref<PositionConstraint> constraint = screen.DogObject->Get<PositionConstraint>())
        constraint->Source = DogConstraintTarget;
} catch (...) {
    AnalyticsSDK::LogException("TrainLevelMapper.BindDogPositionConstraint");
}
