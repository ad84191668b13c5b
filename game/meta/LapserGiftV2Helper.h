#pragma once

#include "engine/data/NotBuiltYet.h"

// Leads a player who was away for long back into the game.
namespace LapserGiftV2Helper {

inline bool WasLapserV2Session = false;  // the welcome of this run is over
inline bool IsInLapsePeriod() { return NotBuiltYet(); }

}
