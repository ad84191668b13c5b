#pragma once

#include "engine/data/Fields.h"

// Whether ads come from the second network.
struct DevoreVariableValue {
    bool IsEnabled = false;

    FIELDS((IsEnabled, Key("isEnabled")))
};
