#pragma once

#include "engine/data/Enum.h"

// The two cards of a pair that leave the table together.
ENUM(FishCardType, SharkCard = 1, FishCard)
