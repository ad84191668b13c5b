#pragma once

#include "engine/data/Fields.h"

namespace Zadivavor {

// Levels from start to end, both included. (The engine's Range is a pair of numbers to draw from.)
struct Range {
    int start = 0;
    int end = 0;

    bool Holds(int level) const { return start <= level && level <= end; }

    FIELDS(start, end)
};

}
