#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// The dog and his daily puzzle.
struct DaviDailyPuzzleVariableValue {
    bool IsEnabled = false;
    int KennelRevealLevelIndex = 0;
    int KennelCrateDropLevelIndex = 0;
    List<int> StreakSafePoints;
    int PreLevelPopupShow = 0;                     // levels played on a day before he asks
    int PreLevelPopupCooldown = 0;                 // levels until he asks again
    int adToggle = 0;                              // above 0: an ad follows his puzzle
    std::map<std::string, int> activityUnlockMap;  // the streak that each activity needs
    int NotifMorningTime = 1000;                   // hhmm
    int NotifEveningTime = 1800;

    FIELDS(IsEnabled, (KennelRevealLevelIndex, Key("krli")), (KennelCrateDropLevelIndex, Key("kcdli")),
           (StreakSafePoints, Key("ssp")), (PreLevelPopupShow, Key("dppps")), (PreLevelPopupCooldown, Key("dpppc")),
           (adToggle, Key("dpat")), (activityUnlockMap, Key("aum")), (NotifMorningTime, Key("nmt")),
           (NotifEveningTime, Key("net")))
};
