#pragma once

#include <string_view>

#include "game/match/LevelEase.h"

// The ease of levels 5001 to 9000, from a table that comes with the game.
namespace LevelDifficultyData {

bool IsInCsvEaseRange(int level);
bool TryGetEase(int level, LevelEase& ease);  // false with None for a level that the table doesn't name

// Lines of "level,ease" under a headline. What makes no sense is passed over.
void ParseCsv(std::string_view text);

}
