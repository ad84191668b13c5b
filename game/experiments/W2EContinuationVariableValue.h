#pragma once

#include "engine/data/Fields.h"

// Whether a player who wants to watch an ad may wait for one to load, and how long.
struct W2EContinuationVariableValue {
    bool IsEnabled = false;
    float WaitTimeSeconds = 5;

    FIELDS((IsEnabled, Key("w2e_continuation_enabled")), (WaitTimeSeconds, Key("w2e_continuation_wait_time")))
};
