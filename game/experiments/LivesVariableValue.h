#pragma once

#include "engine/data/Fields.h"

// Whether levels cost lives, how fast those grow back, and what buys new ones.
struct LivesVariableValue {
    bool IsEnabled = false;
    int RegenTime = 0;
    int RefillCoinCost = 0;
    int LivesRewardedOnAdWatch = 0;

    FIELDS(IsEnabled, RegenTime, RefillCoinCost, LivesRewardedOnAdWatch)
};
