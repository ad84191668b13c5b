#pragma once

#include "engine/data/Enum.h"

// Which ad may come when the player leaves a level.
ENUM(LevelWinIntertitialAdType, NONE, LEVEL_WIN, LEVEL_FAILED, LEVEL_RETRY)
