#pragma once

#include <string>
#include <vector>

#include "game/board/LevelLayout.h"
#include "tools/levels/Shapes.h"

// A built-in level as its designer writes it down.
struct Level {
    std::string Name;
    Shape Cards;
    Data With = {};  // its special cards and fixed values; the rest of the layout follows from the shape
};

// The first entry is level 1.
const std::vector<Level>& AllLevels();
