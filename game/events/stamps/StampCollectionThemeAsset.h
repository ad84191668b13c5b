#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"

// The sprites and the colour of one of the six looks that a pack of stamps can have.
struct StampCollectionThemeAsset {
    std::string PackCategoryBG, PackPopupBG, StampNameBG;
    Color PackPopupHeaderColor;

    FIELDS(PackCategoryBG, PackPopupBG, StampNameBG, PackPopupHeaderColor)
};

// All six, in the order of PackTheme.
struct StampPackThemes : Component {
    Setting<List<StampCollectionThemeAsset>> All{"theme"};
};
