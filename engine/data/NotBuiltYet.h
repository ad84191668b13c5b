#pragma once

#include <source_location>

// The neutral value of any type: 0, false, nothing, an empty list.
struct Neutral {
    template <class T>
    operator T() const {
        return T();
    }
};

// Stands for a part of the game that is still missing: `return NotBuiltYet();`. Logged once for each place.
Neutral NotBuiltYet(std::source_location where = std::source_location::current());
