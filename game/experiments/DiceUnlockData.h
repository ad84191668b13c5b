#pragma once

#include "engine/data/Fields.h"

// From when on a player has the lucky dice, and for how long they get it for nothing at first.
struct DiceUnlockData {
    int DiceUnlockedIndex = 0;
    int DiceInfinitePowerTimerIndex = 0;
    int DiceInfinitePowerTime = 0;

    FIELDS(DiceUnlockedIndex, DiceInfinitePowerTimerIndex, DiceInfinitePowerTime)
};
