#pragma once

#include "game/events/EventBase.h"

// An elimination climb: each won level is a platform of Ziraza's castle.
struct ZerirarCastleEvent : EventBase {
    int DifficultyIncrementThresholdLevel = 0;  // beyond this level the last platforms are played harder
};
