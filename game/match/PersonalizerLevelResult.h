#pragma once

#include "engine/data/Fields.h"
#include "game/match/PersonalizerLevelLoseConfiguration.h"

// How one of the last levels went: whether it counts as won, and with how much help.
struct PersonalizerLevelResult {
    bool didWin = false;
    PersonalizerLevelLoseConfiguration LevelDetails;

    FIELDS(didWin, LevelDetails)
};
