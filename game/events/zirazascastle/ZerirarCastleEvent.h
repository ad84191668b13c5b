#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/TimeSpan.h"
#include "game/events/EventBase.h"

// An elimination climb: each won level is a platform of Ziraza's castle.
struct ZerirarCastleEvent : EventBase {
    TimeSpan RemainingPlayableEventTime() const override { return NotBuiltYet(); }
    int DifficultyIncrementThresholdLevel = 0;  // beyond this level the last platforms are played harder
};
