#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/LapserGiftRewards.h"

// The welcome gift for a player who was away for `rld` days.
struct LapserGiftVariableValue {
    bool IsEnabled = false;
    int rld = 0;
    List<LapserGiftRewards> rewards;

    FIELDS(IsEnabled, rld, rewards)
};
