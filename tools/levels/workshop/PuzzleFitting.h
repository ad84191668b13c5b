#pragma once

#include <vector>

// Both play the dog's puzzles in the real game, and tell how many deals met a fault of it.

// Finds a variation and a talon for each, and enters them into puzzle_fits.txt.
int FitPuzzles(const std::vector<int>& numbers, int deals);
// Prints how often each was won.
int PlayPuzzles(const std::vector<int>& numbers, int deals);
