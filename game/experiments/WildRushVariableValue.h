#pragma once

#include "engine/data/Fields.h"

// The win streak, and the limit on useless draws that came with it.
struct WildRushVariableValue {
    bool IsEnabled = false;
    int LevelStart = 0;
    bool IsNMLEnabled = false;

    FIELDS(IsEnabled, LevelStart, IsNMLEnabled)
};
