#pragma once

#include "engine/data/Fields.h"

// From when on the home screen shows the live events that are still to come.
struct EventForeshadowVariableValue {
    bool IsEnabled = false;
    int unlockLevel = 0;

    FIELDS(IsEnabled, unlockLevel)
};
