#pragma once

#include "engine/data/Enum.h"

// The moves that can be taken back.
ENUM(MoveType, TalonDraw, Match, WildCard, PlusCard, Mirror, GemMatch)
