#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"

struct NewNoMatchLimitConfig;

// A level as an experiment changes it.
struct LevelOverrideConfig {
    Shared<NewNoMatchLimitConfig> newNoMatchLimitConfig;
    int NumberOfDeckCards = 0;
    int NonMatchLimit = 0;
    int Ease = -1;  // above 0: the level's ease
    FIELDS((newNoMatchLimitConfig, Key("NML_EX")), NumberOfDeckCards, (NonMatchLimit, Key("NML")), Ease)
};
