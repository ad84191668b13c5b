#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/match/StreakRewardProbability.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"

// What the per-player tuning changes in the next level.
struct PersonalizerConfigValue {
    std::optional<int> NML;  // how many useless draws there may be
    Shared<FirebaseData::TalonKarmaData> TalonKarmaData;
    Shared<::StreakRewardProbability> StreakRewardProbability;
    float Plus3ProbablityOnFirstAttempt = 0;  // percent
    bool ShouldIncreaseLevelDifficulty = false;

    FIELDS((NML, Key("nml")), (TalonKarmaData, Key("tkd")), (StreakRewardProbability, Key("srp")),
           (Plus3ProbablityOnFirstAttempt, Key("p3")), (ShouldIncreaseLevelDifficulty, Key("sild")))
};
