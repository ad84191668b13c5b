#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/jigsaw/JigsawPuzzleInstance.h"

// A profile frame, and how many puzzles of its theme earn it.
struct JigsawFrameRewardDetails {
    std::string Identifier;
    int RequiredPuzzleSets = 0;

    FIELDS(Identifier, RequiredPuzzleSets)
};

struct JigsawFrameRewards {
    Shared<JigsawFrameRewardDetails> Silver;
    Shared<JigsawFrameRewardDetails> Gold;

    FIELDS(Silver, Gold)
};

// Puzzles that belong together.
struct JigsawThemeDetails {
    std::string Identifier;
    List<Shared<JigsawPuzzleInstance>> Puzzles;
    Shared<JigsawFrameRewards> FrameRewards;

    FIELDS(Identifier, Puzzles, FrameRewards)
};
