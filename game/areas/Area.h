#pragma once

#include <memory>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

class Bundle;

// One task of an area. Its text stands in the string tables.
struct AreaObject {
    int RequireStar = 0;
    std::string Icon;  // a sprite

    FIELDS(RequireStar, Icon)
};

// An area of the castle, as the record in its bundle describes it. That record has the bundle's name.
struct Area {
    int AreaID = 0;
    std::string AreaName;
    std::string StaticParts;             // the template of its scene, an Areas/Area
    std::string AreaBackground;          // a sprite
    List<AreaObject> Animations;         // its tasks, in the order of the scene's
    std::shared_ptr<Bundle> AreaBundle;  // keeps its templates and sprites in reach

    FIELDS(AreaID, AreaName, StaticParts, AreaBackground, Animations)
};
