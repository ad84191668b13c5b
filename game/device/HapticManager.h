#pragma once

#include "engine/data/NotBuiltYet.h"

// What the player feels in the hand.
namespace HapticManager {

enum class HapticType { Light, Medium, Heavy };

inline bool isHapticsAllowed = true;
inline void PlayBuildUpBuzz(float, int, int) { NotBuiltYet(); }
inline void TriggerHaptic(HapticType) { NotBuiltYet(); }

}
