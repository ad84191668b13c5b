#pragma once

#include "engine/data/Enum.h"

// A wild card matches every card, a red or black one those of its colour.
ENUM(WildCardType, Regular, Red, Black)
