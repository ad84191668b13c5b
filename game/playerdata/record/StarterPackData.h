#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// Keeps the starter pack from being offered too often. Days are "yyyy-MM-dd".
struct StarterPackData {
    std::string StarterPackOfferStartTime = "None";
    std::string StarterPackLastPopupShownDate = "None";
    int StarterPackLastPopupShownLevel = -1;
    int StarterPackDailyPopupCount = 0;
    int StarterPackDailyLevelsPlayed = 0;
    std::string StarterPackLevelCountDate = "None";

    FIELDS(StarterPackOfferStartTime, StarterPackLastPopupShownDate, StarterPackLastPopupShownLevel, StarterPackDailyPopupCount,
           StarterPackDailyLevelsPlayed, StarterPackLevelCountDate)
};

}
