#pragma once

#include "engine/data/Fields.h"

// Whether levels cost lives, how fast those grow back, and what buys new ones.
struct LivesVariableValue {
    bool IsEnabled = false;
    int RegenTime = 30;  // minutes
    int RefillCoinCost = 5400;
    int LivesRewardedOnAdWatch = 1;

    FIELDS(IsEnabled, RegenTime, RefillCoinCost, LivesRewardedOnAdWatch)
};
