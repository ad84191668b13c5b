#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"

namespace ServerDataConfig {

// The player's lives. They grow back one by one from the moment the full stock was broken into.
struct LivesData {
    int Lives = 5;
    DateTime LastTimeLivesDecreasedFromMaxTimeStamp;
    bool IsInfiniteLivesActivated = false;
    bool IsLivesApplicable = false;

    FIELDS(Lives, LastTimeLivesDecreasedFromMaxTimeStamp, IsInfiniteLivesActivated, IsLivesApplicable)
};

}
