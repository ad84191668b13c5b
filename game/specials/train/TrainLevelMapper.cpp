#include "game/specials/train/TrainLevelMapper.h"

#include "engine/motion/Animator.h"
#include "engine/motion/PositionConstraint.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"

COMPONENT(TrainLevelMapper);

static List<Ref<SceneObject>> ListOf(const Refs<SceneObject>& objects) {
    List<Ref<SceneObject>> list;
    for (const Ref<SceneObject>& object : objects) list.Add(object);
    return list;
}

void TrainLevelMapper::BindToControllers() try {
    GameUIManager& screen = *GameUIManager::Instance;
    screen.TrainLevelParent = Object();
    screen.TrainLevelContent = TrainLevelContent;
    screen.TrainLevelAnimator = TrainLevelAnimator;
    screen.TrainStations = ListOf(TrainStations);
    screen.TrainIntermediates = ListOf(TrainIntermediates);
    screen.TrainStationTrack = ListOf(TrainStationTrack);
    screen.LastStretch = LastStretch;
    screen.LastStationCarpet = LastStationCarpet;
    BindDogPositionConstraint(screen);
    if (!GameManager::Instance) return;
    GameManager::Instance->TrainTrackPiles = ListOf(TrainTrackPiles);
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
