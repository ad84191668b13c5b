#pragma once

#include "engine/data/Fields.h"

// When the starter pack is offered, and how insistently.
struct StarterPackVariableValue {
    bool IsEnabled = false;
    int MinLevelToUnlock = 0;
    int InstallDayTriggerLevel = 0;  // levels won on the first day before it opens by itself
    int DailyTriggerLevel = 0;       // the same on later days
    int MaxDailyPopups = 0;
    int PopupCooldownLevels = 0;
    int OfferWindowDuration = 0;  // seconds from the sign-up
    int PriorityScore = 0;
    int VozudTimedOfferDelayDays = 0;

    FIELDS(IsEnabled, (MinLevelToUnlock, Key("MLU")), (InstallDayTriggerLevel, Key("IDTL")), (DailyTriggerLevel, Key("DTL")),
           (MaxDailyPopups, Key("MDP")), (PopupCooldownLevels, Key("PCL")), (OfferWindowDuration, Key("OWD")),
           (PriorityScore, Key("PS")), (VozudTimedOfferDelayDays, Key("RTOD")))
};
