#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"

struct LevelEnvelopeConfig {
    float EnvelopeDropProbability = 0;
    std::string EnvelopeReward;
    bool FirstWinOnly = false;

    FIELDS(EnvelopeDropProbability, EnvelopeReward, FirstWinOnly)
};

// The odds of what an envelope holds, and of an envelope for a hard level.
struct StampRewardConfigVariableValue {
    float GoldStampProbability = 0;                           // 0 to 1
    std::map<std::string, float> NormalStampStarProbability;  // weights, by the number of stars
    std::map<std::string, float> GoldStampStarProbability;
    float NewStampProbability = 0;  // 0 to 1
    int PurpleKThreshold = 0;       // after so many purple envelopes without a new stamp ...
    float PurpleK0Probability = 0;  // ... the next ones have these chances of one, in percent
    float PurpleK1Probability = 0;
    float PurpleK2Probability = 0;
    Shared<LevelEnvelopeConfig> HardLevelConfig;
    Shared<LevelEnvelopeConfig> SuperHardLevelConfig;

    FIELDS((GoldStampProbability, Older("GSP")), (NormalStampStarProbability, Older("NSSP")),
           (GoldStampStarProbability, Older("GSSP")), (NewStampProbability, Older("NSP")), (PurpleKThreshold, Older("PKT")),
           (PurpleK0Probability, Older("PK0P")), (PurpleK1Probability, Older("PK1P")), (PurpleK2Probability, Older("PK2P")),
           (HardLevelConfig, Older("hard")), (SuperHardLevelConfig, Older("super_hard")))
};
