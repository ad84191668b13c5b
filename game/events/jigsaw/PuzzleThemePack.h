#pragma once

#include <string>

#include "engine/data/Fields.h"

// One version of a jigsaw puzzle, as its bundle describes it.
struct PuzzleThemePack {
    std::string DooberIcon;  // the sprite of a piece that flies to the event's icon

    FIELDS(DooberIcon)
};
