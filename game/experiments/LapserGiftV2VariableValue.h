#pragma once

#include "engine/data/Fields.h"

// The second kind of welcome for a player who was away for `Rld` days. For some levels after it, other popups keep away.
struct LapserGiftV2VariableValue {
    bool IsEnabled = false;
    int Rld = 0;
    int MaxDelay = 0;  // levels

    FIELDS(IsEnabled, Rld, MaxDelay)
};
