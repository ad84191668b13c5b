#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// How many rewarded ads were watched since the last pause, and the pause itself.
struct W2EAdCappingData {
    int AdsWatchedCount = 0;
    std::string CooldownStartTime;
    bool IsTimerActive = false;

    FIELDS(AdsWatchedCount, CooldownStartTime, IsTimerActive)
};

}
