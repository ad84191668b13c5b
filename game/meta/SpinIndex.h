#pragma once

#include "engine/data/Enum.h"

// What a turn of the spin wheel costs: nothing, an ad or money.
ENUM(SpinIndex, Free, FreeWithAds, Premium)
