#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/levels/Levels.h"

// All levels of the game: the hand-made ones, and the composed ones in the form that fitting chose. Paths start at the root of
// the repository.

struct Fit {
    int Variation = 0;
    int Talon = 0;
    int HardTalon = 0;  // for days on which the level shall be harder
};
using Fits = std::map<int, Fit>;  // by the levels' numbers

constexpr auto FitsPath = "tools/levels/fits.txt";
Fits ReadFits(const char* path = FitsPath);
// Enters these among the others. Several programs may do so at once.
void AddFits(const Fits& more, const char* path = FitsPath);

Level LevelAt(int number, const Fits& fits);

// With its talon, as the game reads it.
std::string DocumentOf(const Level& level, int talon, int hardTalon);
inline std::string DocumentOf(const Level& level, const Fit& fit) { return DocumentOf(level, fit.Talon, fit.HardTalon); }
std::string DocumentAt(int number, const Fits& fits);

// The levels up to this one come with the game, in content/levels; the hand-made ones lie there in any case.
constexpr int LastBuiltIn = 550;
std::string BuiltInPath(int number);

// The others are downloaded. The economy's payloads list the same packs in their `levelData`.
struct Pack {
    int First, Last;
    const char* Folder = "main";

    std::string Served() const;  // its path on the content server
};
std::vector<Pack> AllPacks();
constexpr auto PacksFolder = "build/level-packs";
