#pragma once

#include "engine/data/NotBuiltYet.h"

namespace InterfaceData {

// Ads are on, and the player has come far enough for them.
inline bool CanWatchAd() { return NotBuiltYet(); }
inline bool IsRewardedAdProbability(int /*unit*/) { return NotBuiltYet(); }

}
