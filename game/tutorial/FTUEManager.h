#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/tutorial/FTUENames.h"

// Knows the tutorials that there are.
namespace FTUEManager {

inline FTUENames GetFTUeNameByLevel(int /*level*/) { return NotBuiltYet(); }
inline bool IsFTUELevel(int /*level*/) { return NotBuiltYet(); }

}
