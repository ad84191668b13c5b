#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// The levels on which a guest is asked to sign in, so as not to lose their game.
struct NudgeToSaveVariableValue {
    bool IsEnabled = false;
    List<int> NudgeToSavePopupShowLevels;

    FIELDS(IsEnabled, NudgeToSavePopupShowLevels)
};
