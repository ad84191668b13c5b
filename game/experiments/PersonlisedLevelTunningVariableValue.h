#pragma once

#include "engine/data/Fields.h"
#include "game/match/PersonalizerDetails.h"

// How levels are tuned to the player, when an experiment says so.
struct PersonlisedLevelTunningVariableValue {
    bool IsEnabled = false;
    int MinimumLevelsForPersonalizedTuning = 0;
    bool ShouldRestoreTalonOnRetry = false;
    int MaxTalonLimit = 0;
    int MinTalonLimit = 0;
    float AnxietyLsiThreshold = 0;
    float BoredomLsiThreshold = 0;
    int LsiWindow = 0;
    PersonalizerDetails InflowPersonalizerDetails;
    PersonalizerDetails AnxietyPersonalizerDetails;
    PersonalizerDetails BoredomPersonalizerDetails;

    FIELDS(IsEnabled, MinimumLevelsForPersonalizedTuning, (ShouldRestoreTalonOnRetry, Key("rtr")), (MaxTalonLimit, Key("mat")),
           (MinTalonLimit, Key("mit")), AnxietyLsiThreshold, BoredomLsiThreshold, LsiWindow, InflowPersonalizerDetails,
           AnxietyPersonalizerDetails, BoredomPersonalizerDetails)
};
