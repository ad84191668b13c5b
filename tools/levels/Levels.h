#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/board/LevelLayout.h"
#include "tools/levels/Shapes.h"

// A built-in level as its designer writes it down.
struct Level {
    std::string Name;
    Shape Cards;
    Data With = {};                       // its special cards and fixed values; the rest of the layout follows from the shape
    std::vector<Shape> LaterTables = {};  // of a train level
};

// The first entry is level 1.
const std::vector<Level>& FirstLevels();

// Those further on that bring something new, by their numbers.
std::map<int, Level> VariantIntroductions();
std::map<int, Level> BlockerIntroductions();

const std::map<int, Level>& AllLevels();
