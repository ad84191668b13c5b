#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/board/LevelLayout.h"

// A layout with two to five kinds of special, in which LayoutCheck finds nothing. The same seed gives the same one, as long as it
// chooses among the same kinds: `kinds` is how many there were.
struct MixedLayout {
    static constexpr int AllKinds = 1000;
    explicit MixedLayout(unsigned seed, int kinds = AllKinds);

    List<std::string> Kinds;
    Data Layout;
};
