#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/board/LevelLayout.h"
#include "tools/levels/Shapes.h"

// A level as its designer or the composer writes it down.
struct Level {
    std::string Name;
    Shape Cards;
    Data With = {};                       // its special cards and fixed values; the rest of the layout follows from the shape
    std::vector<Shape> LaterTables = {};  // of a train level
};

// Four cards, and the cloud over them from their first slot on, with a kite at either side. It finds its place by its cards.
Shape UnderCloud();
CloudPatchData Cloud(int first, std::pair<const char*, const char*> left, std::pair<const char*, const char*> right);

// The first entry is level 1.
const std::vector<Level>& FirstLevels();

// Those further on that bring something new, by their numbers.
std::map<int, Level> VariantIntroductions();
std::map<int, Level> BlockerIntroductions();

const std::map<int, Level>& HandMadeLevels();
