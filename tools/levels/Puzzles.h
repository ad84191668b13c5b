#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tools/levels/Shipped.h"

// The dog's daily puzzles: a composed table, and under it a paved path from him to his kennel. They are numbered by themselves.

constexpr int PuzzleCount = 360;  // a year's, then the later ones come again
constexpr auto PuzzleFitsPath = "tools/levels/puzzle_fits.txt";

// As Compose: many variations give none.
std::optional<Level> ComposePuzzle(int number, int variation);
Level PuzzleAt(int number, const Fits& fits);
std::string PuzzleDocumentAt(int number, const Fits& fits);

// The remote config lists the same in `DaviDailyPuzzles`.
std::vector<Pack> PuzzlePacks();
