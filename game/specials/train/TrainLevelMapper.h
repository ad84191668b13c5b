#pragma once

#include "engine/scene/Component.h"

class Animator;
class GameUIManager;

// Hands the pieces of the railway to those who move them.
class TrainLevelMapper : public Component {
public:
    Ref<SceneObject> TrainLevelContent = InScene("TrainLevelContent");
    Ref<Animator> TrainLevelAnimator = InScene("TrainLevelContent");
    Refs<SceneObject> TrainStations = InScene("TrainStation");
    Refs<SceneObject> TrainIntermediates = InScene("TrainIntermediate");
    Refs<SceneObject> TrainStationTrack = InScene("TrainStationTrack");
    Ref<SceneObject> LastStretch = InScene("LastStretch");
    Ref<SceneObject> LastStationCarpet = InScene("LastStationCarpet");
    Ref<SceneObject> DogConstraintTarget = InScene("DogConstraintTarget");
    Refs<SceneObject> TrainTrackPiles = InScene("TrainTrackPiles/*");
    Ref<SceneObject> DefaultTrackPieceObjectsParent = InScene("DefaultTrackPieceObjectsParent");

    void BindToControllers();
    void BindDogPositionConstraint(GameUIManager& screen);
};
