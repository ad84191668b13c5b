#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

struct LevelRangeForAds {
    int StartRange = 0;
    int EndRange = 0;
    bool DisplayAds = false;
    int LevelFrequency = 2;
    int MaxNoAdShown = 1;
    std::string Type = "level";  // what LevelFrequency counts: "level" or "attempt_since_ad"
    int TimeCooldown = 120;      // seconds between two ads
    bool ShouldShowAdOnLevelLose = false;
    bool IsAdSuppressionEnabled = false;
    bool ShouldShowAdForFirstAttemptOfTheDay = false;

    FIELDS((StartRange, Key("SR")), (EndRange, Key("ER")), (DisplayAds, Key("DA")), (LevelFrequency, Key("LF")),
           (MaxNoAdShown, Key("MNAS")), (Type, Key("TYP")), (TimeCooldown, Key("TCD")), (ShouldShowAdOnLevelLose, Key("SSAOLL")),
           (IsAdSuppressionEnabled, Key("IASE")), (ShouldShowAdForFirstAttemptOfTheDay, Key("SSAFFAOTD")))
};

// How often ads come between levels.
struct ExploratoryPausesValue {
    List<LevelRangeForAds> LevelRanges;
    bool IsEnabled = false;

    FIELDS(LevelRanges, IsEnabled)
};
