#pragma once

#include "engine/data/Enum.h"

// A tinted card matches only cards of its colour.
ENUM(TintCardType, Red = 1, Black)
