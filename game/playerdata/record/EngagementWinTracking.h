#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// Levels won per day ("yyyy-MM-dd", UTC) over the last days.
struct EngagementWinTracking {
    std::map<std::string, int> DailyWins;

    FIELDS(DailyWins)
};

}
