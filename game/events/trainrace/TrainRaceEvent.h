#pragma once

#include "game/events/EventBase.h"

// A race of little trains in three stages.
struct TrainRaceEvent : EventBase {};
