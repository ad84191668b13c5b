#pragma once

#include "engine/scene/Component.h"

class Animator;

// The railway's pieces, for the train level that moves them.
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
    Refs<SceneObject> TrainTrackPiles = InScene("TrainTrackPiles/*");                             // each taller than the last
    Ref<SceneObject> DefaultTrackPieceObjectsParent = InScene("DefaultTrackPieceObjectsParent");  // of the pieces that fly

    void BindToControllers();
};
