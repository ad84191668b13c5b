#pragma once

#include "engine/data/Fields.h"

// The help a player took in a level. As a filter: how much of it makes a won level count as lost.
struct PersonalizerLevelLoseConfiguration {
    int MinimumFiveCardsUsed = 0;
    int MinimumWildCardsUsed = 0;
    int MinimumAdWatch = 0;
    bool IsLevelAbandonLevelLose = false;
    bool IsPreLevelBoosterUseLevelLose = false;
    bool IsTimedPreLevelBoosterUseLevelLose = false;
    int MinimumLevelLoseCount = 0;

    FIELDS((MinimumFiveCardsUsed, Key("fcu")), (MinimumWildCardsUsed, Key("wcu")), (MinimumAdWatch, Key("tcu")),
           (IsLevelAbandonLevelLose, Key("la")), (IsPreLevelBoosterUseLevelLose, Key("plb")),
           (IsTimedPreLevelBoosterUseLevelLose, Key("plbt")), (MinimumLevelLoseCount, Key("llc")))
};
