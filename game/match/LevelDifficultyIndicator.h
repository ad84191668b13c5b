#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Shows a level as hard, super hard or a bonus, and knows how many times more it pays.
class LevelDifficultyIndicator : public Component {
public:
    static inline Ref<LevelDifficultyIndicator> Instance;

    int GetLevelDifficultyMultyRewardMultiplier(int /*level*/) const { return NotBuiltYet(); }
};
