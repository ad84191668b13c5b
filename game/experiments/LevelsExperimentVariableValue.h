#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/experiments/LevelOverrideConfig.h"

struct LevelsExperimentRange {
    int StartLevel = 0;
    int EndLevel = 0;
    List<Shared<LevelOverrideConfig>> Configs;  // one a level, from StartLevel on

    FIELDS((StartLevel, Key("startLevel")), (EndLevel, Key("endLevel")), (Configs, Key("configs")))
};

// Other talons, limits and eases for single levels.
struct LevelsExperimentVariableValue {
    bool IsEnabled = false;
    List<Shared<LevelsExperimentRange>> Ranges;

    FIELDS((IsEnabled, Key("isEnabled")), (Ranges, Key("ranges")))
};
