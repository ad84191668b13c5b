#pragma once

#include "engine/data/Enum.h"

// What the streak meter hears of.
ENUM(StreakEvent, New, Match, Break, Undo)
