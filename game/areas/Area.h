#pragma once

#include <memory>
#include <string>

#include "engine/data/Fields.h"

class Bundle;

// An area of the castle, as the record in its bundle describes it. That record has the bundle's name.
struct Area {
    int AreaID = 0;
    std::string AreaName;
    std::string AreaBackground;          // a sprite
    std::shared_ptr<Bundle> AreaBundle;  // keeps its templates and sprites in reach

    FIELDS(AreaID, AreaName, AreaBackground)
};
