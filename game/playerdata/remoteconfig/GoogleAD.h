#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// One place where an ad may show, and how likely it does.
struct AdUnits {
    std::string UnitPosition;
    bool UnitEnabled = false;
    float UnitProbabilityInPercentage = 0;
    int UnitLevelIndex = 0;

    FIELDS(UnitPosition, UnitEnabled, UnitProbabilityInPercentage, UnitLevelIndex)
};

// From which level ads show at all, and where.
struct GoogleAD {
    bool IsAdEnable = true;
    int ADEnableLevelIndex = 150;
    int AdInitLevel = 10;
    List<AdUnits> ADUnits;
    List<AdUnits> ADRewardedUnits;

    FIELDS(IsAdEnable, ADEnableLevelIndex, AdInitLevel, ADUnits, ADRewardedUnits)
};

}
