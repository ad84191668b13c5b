#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Setting.h"

// The sprites and the colour of one of the six looks that a pack of stamps can have.
struct StampCollectionThemeAsset {
    std::string PackCategoryBG, PackPopupBG, StampNameBG;
    Color PackPopupHeaderColor;

    FIELDS(PackCategoryBG, PackPopupBG, StampNameBG, PackPopupHeaderColor)
};
