#pragma once

#include "game/foundation/constants/Limits.h"
#include "game/playerdata/ServerDataConfig.h"

inline constexpr int LastLevel = Constants::Limit::MaxLevels;

inline bool HasPlayedAllLevels() { return ServerDataConfig::CurrentLevelIndex() > LastLevel; }
