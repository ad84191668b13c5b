#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"

// The puzzles of the jigsaw event, and the themes they belong to.
struct JigsawPuzzleInstanceVariableValue {
    List<Shared<JigsawPuzzleInstance>> Instances;
    List<Shared<JigsawThemeDetails>> ThemeDetails;
    int PuzzleThresholdFor3StepFTUE = 0;

    // A theme only names its puzzles. This puts the instances themselves in their place, and drops names that have none.
    void PopulateThemeDetailsPuzzles();

    FIELDS(Instances, ThemeDetails, PuzzleThresholdFor3StepFTUE)
};
