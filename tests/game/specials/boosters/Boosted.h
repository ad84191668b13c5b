#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/specials/boosters/Booster.h"
#include "tests/game/specials/Blockers.h"

using ServerDataConfig::Player;
inline int& StockOf(Boosters kind) { return Booster::Of(kind).Stock()->Counts; }

// The events of that name and kingdom, oldest first.
inline std::vector<EventProperties> Reported(const char* event, const char* kingdom) {
    std::vector<EventProperties> found;
    for (const AnalyticsSDK::ReportedEvent& one : AnalyticsSDK::Reported(event))
        if (one.Properties.kingdom == kingdom) found.push_back(one.Properties);
    return found;
}
