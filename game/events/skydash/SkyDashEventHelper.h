#pragma once

#include "engine/data/NotBuiltYet.h"

// The rules of the sky dash event.
namespace SkyDashEventHelper {

inline bool AreAllMilestonesAchieved() { return NotBuiltYet(); }
inline void UpdateUserEventProgress(bool /*hasUserWonLevel*/) { NotBuiltYet(); }

}
