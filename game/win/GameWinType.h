#pragma once

#include "engine/data/Enum.h"

// Which title a won level earned.
ENUM(GameWinType, VOZUD, SUPER, THRILLING, FLAWLESS, JACKPOT, PAWSOME, BELOVED, CHERISHED)
