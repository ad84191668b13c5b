#pragma once

#include "engine/data/Fields.h"

// Levels from StartRange to EndRange, both included. Some rules read an EndRange of -1 as no end.
struct LevelRange {
    int StartRange = 0;
    int EndRange = 0;

    FIELDS((StartRange, Key("sr")), (EndRange, Key("er")))
};
