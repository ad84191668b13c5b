#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/events/EventBase.h"

struct JigsawPuzzleInstance;

// A week in which won levels give the pieces of puzzles.
struct JigsawPuzzleEvent : EventBase {
    int EventForeshadowLevel = 0;
    int ShowEventAfterCompleteForTime = 0;  // minutes

    Shared<JigsawPuzzleInstance> GetRunningOrNearestEvent() const { return NotBuiltYet(); }
    bool HasUserCompletedAllPuzzles() const { return NotBuiltYet(); }
    bool HasXLPuzzles() const { return NotBuiltYet(); }

    FIELDS_AFTER(EventBase, EventForeshadowLevel, ShowEventAfterCompleteForTime)
};
