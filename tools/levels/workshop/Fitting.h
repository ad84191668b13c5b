#pragma once

#include <string>
#include <vector>

#include "tools/levels/Shipped.h"

// How many of a hundred first attempts should be won: newcomers nearly all, and later each ten levels breathe between easy and
// hard. It asks the remote config, so a RealGame must be there.
float Aim(int number);

// What is wrong with a level that the eye or the rules would find.
std::vector<std::string> ComplaintsAbout(const Level& level);

// The same for all tables whose cards lie in the same places. No two levels within `Memory` of each other share one.
std::string OutlineOf(const Level& level);
constexpr int Memory = 200;

// Finds a variation and its talons for each of these levels that has none yet, or one that is no longer sound, by playing the
// real game. `isAgain`: for all, starting from what they have. Tells how many deals met a fault of the game.
int FitLevels(const std::vector<int>& numbers, int deals, bool isAgain);
