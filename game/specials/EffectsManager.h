#pragma once

#include "engine/data/NotBuiltYet.h"

// What a wrong move sounds and feels like.
namespace EffectsManager {

inline void PlayWrongMoveEffects() { NotBuiltYet(); }

}
