#pragma once

#include "game/events/jigsaw/content/PuzzleThemePack.h"

// A week's look with nothing left out: where its pack has no sprite, the game's own stands in.
struct JigsawLook : PuzzleThemePack::Theme {
    explicit JigsawLook(const Theme& theme = {});
};
