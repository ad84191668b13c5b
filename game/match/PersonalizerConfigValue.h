#pragma once

#include "engine/data/Shared.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"

// What the per-player tuning changes in the next level.
struct PersonalizerConfigValue {
    Shared<FirebaseData::TalonKarmaData> TalonKarmaData;
    bool ShouldIncreaseLevelDifficulty = false;
};
