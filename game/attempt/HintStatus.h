#pragma once

#include "engine/data/Enum.h"

// Whether the player wants hints. NONE: they never said.
ENUM(HintStatus, NONE, ENABLED, DISABLED)
