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
#include "tests/game/board/Table.h"

inline ServerDataConfig::ConstantUpdatedData& Player() { return *ServerDataConfig::Data()->ConstantData; }
inline int& StockOf(Boosters kind) { return Booster::Of(kind).Stock()->Counts; }

// Open cards side by side, and a talon whose last card is drawn first. Values count from 0, the Ace of Spades.
inline std::string InARow(const std::vector<int>& table, const std::vector<int>& talon, const std::string& more = "") {
    std::vector<std::string> places;
    for (size_t i = 0; i < table.size(); i++) places.push_back(fmt::format("\"({},60)\"", 130 * int(i) - 400));
    return fmt::format(
        R"("NumOfCards": {}, "CardPosition": [{}], "CardRotation": {}, "MapSequence": {}, "NumberOfDeckCards": {}, "TalonSequence": {}{})",
        table.size(), fmt::join(places, ","), std::vector<int>(table.size()), table, talon.size(), talon,
        more.empty() ? "" : "," + more);
}

// The events of that name and kingdom, oldest first.
inline std::vector<EventProperties> Reported(const char* event, const char* kingdom) {
    std::vector<EventProperties> found;
    for (const AnalyticsSDK::ReportedEvent& one : AnalyticsSDK::Reported(event))
        if (one.Properties.kingdom == kingdom) found.push_back(one.Properties);
    return found;
}
