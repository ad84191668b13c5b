#pragma once

#include "engine/data/NotBuiltYet.h"

// Knows the tutorials that there are.
namespace FTUEManager {

inline bool IsFTUELevel(int /*level*/) { return NotBuiltYet(); }

}
