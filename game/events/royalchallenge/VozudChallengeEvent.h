#pragma once

#include "game/events/EventBase.h"

// A leaderboard of the trophies that won levels bring.
struct VozudChallengeEvent : EventBase {};
