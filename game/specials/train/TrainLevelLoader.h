#pragma once

#include "engine/data/NotBuiltYet.h"

// The railway above the table of a train level.
namespace TrainLevelLoader {

inline bool Load() { return NotBuiltYet(); }
inline void Destroy() { NotBuiltYet(); }

}
