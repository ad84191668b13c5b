#pragma once

#include <string>
#include <string_view>

#include "game/match/LevelEase.h"

// Short names for the developers' notes on a level
namespace GameTestUI {

std::string GetLevelEaseInitials(LevelEase levelEase);         // "MH" for medium hard; empty for none
std::string GetMatchTypeInitials(std::string_view matchType);  // "BM" for "best_match"

}
