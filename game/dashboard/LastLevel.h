#pragma once

#include "game/playerdata/ServerDataConfig.h"

inline constexpr int LastLevel = 13500;

inline bool HasPlayedAllLevels() { return ServerDataConfig::CurrentLevelIndex() > LastLevel; }
