#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct PuzzleThemePack;

// Loads the pictures of the week's jigsaw puzzles.
class PuzzleThemeManager : public Component {
public:
    static inline Ref<PuzzleThemeManager> Instance;

    Shared<PuzzleThemePack> CurrentPuzzlePack;
};
