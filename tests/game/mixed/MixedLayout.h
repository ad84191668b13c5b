#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/board/LevelLayout.h"

// A layout with two to five kinds of special, in which LayoutCheck finds nothing. The same seed gives the same one.
struct MixedLayout {
    explicit MixedLayout(unsigned seed, bool hasBlockerLocks = true);

    List<std::string> Kinds;
    Data Layout;
};
