#pragma once

#include "engine/data/Fields.h"

// Whether the player's next run of an event starts in its larger, XL variant, and how many of those they left unfinished.
struct BaseXLEventUserProgress {
    bool ShouldStartInXL = false;
    int XLLossStreak = 0;

    FIELDS(ShouldStartInXL, XLLossStreak)
};

struct MonthlyPassXLEventUserProgress : BaseXLEventUserProgress {};
struct SkyDashXLEventUserProgress : BaseXLEventUserProgress {};
struct JigsawPuzzleXLEventUserProgress : BaseXLEventUserProgress {};
