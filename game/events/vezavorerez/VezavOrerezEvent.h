#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/events/EventBase.h"

// The weekly league.
struct VezavOrerezEvent : EventBase {
    int OverflowRangeStart = 1500;
    int OverflowRangeEnd = 12000;
    List<int> HardLevelEndingWith{5};
    List<int> SuperHardLevelEndingWith{9};

    // The last castle area that is open while the league runs; -1: all are.
    int GetEventUnlockBundleIndex() const {
        NotBuiltYet();
        return -1;
    }
    // The first level that belongs to the league; -1: there is none this week.
    int GetEventUnlockLevel() const {
        NotBuiltYet();
        return -1;
    }
};
