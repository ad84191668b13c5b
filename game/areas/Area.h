#pragma once

#include <string>

// An area of the castle as its content pack describes it.
struct Area {
    int AreaID = 0;
    std::string AreaBackground;  // a sprite
};
