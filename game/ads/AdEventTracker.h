#pragma once

#include "engine/data/NotBuiltYet.h"

// Tells the ad network what the player does in the game.
namespace AdEventTracker {

inline void TrackUseProp(const char* /*propName*/) { NotBuiltYet(); }
inline void TrackLevelStart(int /*level*/) { NotBuiltYet(); }
inline void TrackLevelComplete(int /*level*/, bool /*isWin*/) { NotBuiltYet(); }
inline void TrackEnergyDepleted() { NotBuiltYet(); }
inline void TrackTutorialComplete() { NotBuiltYet(); }
inline void TrackVirtualResourceTransaction(int /*amount*/, bool /*isEarned*/) { NotBuiltYet(); }

}
