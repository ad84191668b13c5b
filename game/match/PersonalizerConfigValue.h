#pragma once

#include <optional>

#include "engine/data/Shared.h"
#include "game/match/StreakRewardProbability.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"

// What the per-player tuning changes in the next level.
struct PersonalizerConfigValue {
    std::optional<int> NML;  // how many useless draws there may be
    Shared<FirebaseData::TalonKarmaData> TalonKarmaData;
    bool ShouldIncreaseLevelDifficulty = false;
    Shared<::StreakRewardProbability> StreakRewardProbability;
};
