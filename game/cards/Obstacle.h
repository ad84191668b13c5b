#pragma once

#include "engine/data/Enum.h"

// What stands between the player and a table card, as boosters judge it.
ENUM(Obstacle, NONE, BOMB, PIRATE, UP_DOWN, LOCKED, TINT, TINT_DOUBLE, COLOR_SUIT, COLOR, GEM, DOUBLE, ROPE, UNKNOWN)
