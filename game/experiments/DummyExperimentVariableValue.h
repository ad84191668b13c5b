#pragma once

#include "engine/data/Fields.h"

// Changes nothing: its groups show how far equal players differ by chance.
struct DummyExperimentVariableValue {
    bool IsEnabled = false;

    FIELDS(IsEnabled)
};
