#pragma once

#include "engine/data/Fields.h"
#include "game/match/ActionValue.h"
#include "game/match/PersonalizerDetails.h"
#include "game/match/ZoneValue.h"

// How levels are tuned to the player, when an experiment says so.
struct PersonlisedLevelTunningVariableValue {
    bool IsEnabled = false;
    int MinimumLevelsForPersonalizedTuning = 0;
    ::PersonalizerLevelLoseConfiguration PersonalizerLevelLoseConfiguration;
    bool ShouldRestoreTalonOnRetry = false;
    int MaxTalonLimit = 0;
    int MinTalonLimit = 0;
    float AnxietyLsiThreshold = 0;
    float BoredomLsiThreshold = 0;
    int LsiWindow = 0;
    PersonalizerDetails InflowPersonalizerDetails;
    PersonalizerDetails AnxietyPersonalizerDetails;
    PersonalizerDetails BoredomPersonalizerDetails;
    ::ZoneValue ZoneValue;
    ::ActionValue ActionValue;

    FIELDS(IsEnabled, MinimumLevelsForPersonalizedTuning, (PersonalizerLevelLoseConfiguration, Key("pllc")),
           (ShouldRestoreTalonOnRetry, Key("rtr")), (MaxTalonLimit, Key("mat")), (MinTalonLimit, Key("mit")), AnxietyLsiThreshold,
           BoredomLsiThreshold, LsiWindow, InflowPersonalizerDetails, AnxietyPersonalizerDetails, BoredomPersonalizerDetails,
           (ZoneValue, Key("zv")), (ActionValue, Key("av")))
};
