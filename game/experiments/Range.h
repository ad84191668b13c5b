#pragma once

#include "engine/data/Fields.h"

// Levels from start to end, both included.
struct Range {
    int start = 0;
    int end = 0;

    bool Holds(int level) const { return start <= level && level <= end; }

    FIELDS(start, end)
};
