#pragma once

#include "engine/data/Fields.h"

// Whether a running event is shown on the lock screen.
struct LiveActivityVariableValue {
    bool EnableLiveActivity = false;
    int MinLevel = 32;
    int CooldownInstances = 3;

    FIELDS((EnableLiveActivity, Key("IsEnabled")), (MinLevel, Key("minLevel")), (CooldownInstances, Key("cooldownInstances")))
};
