#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"

// Chooses card values during a level, for the player or against them.
class LevelManipulator : public Component {
public:
    static inline Ref<LevelManipulator> Instance;

    LevelEase BalloonCardsEase = LevelEase::Medium;

    void SetSegmentEaseForCurrentSegmentInTrainLevel() { NotBuiltYet(); }
};
