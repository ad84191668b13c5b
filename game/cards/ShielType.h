#pragma once

#include "engine/data/Enum.h"

// How many gems open a shield.
ENUM(ShielType, FiveGemShield, ThreeGemShield)
