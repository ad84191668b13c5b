#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/match/LevelEase.h"

// The ease of levels 5001 to 9000, from a table that comes with the game.
namespace LevelDifficultyData {

inline bool IsInCsvEaseRange(int level) { return 5001 <= level && level <= 9000; }
inline bool TryGetEase(int /*level*/, LevelEase& /*ease*/) { return NotBuiltYet(); }

}
