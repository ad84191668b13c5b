#pragma once

#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <vector>

#include "game/analytics/AnalyticsSDK.h"
#include "tests/Game.h"

// Plays on until that is on the screen, at most so long; tells whether it came.
inline bool Meets(Game& game, std::string_view nameOrText, double seconds = 15) {
    return game.Until([&] { return game.Sees(nameOrText); }, seconds);
}

// What analytics were told under that name, oldest first; with a kingdom or a phylum, only those that have it.
inline std::vector<EventProperties> Told(std::string_view event, const std::optional<std::string>& kingdom = {},
                                         const std::optional<std::string>& phylum = {}) {
    std::vector<EventProperties> told;
    for (const auto& reported : AnalyticsSDK::Reported(event))
        if ((!kingdom || reported.Properties.kingdom == kingdom) && (!phylum || reported.Properties.phylum == phylum))
            told.push_back(reported.Properties);
    return told;
}

// The latest of them. The test fails when there is none.
inline EventProperties LastTold(std::string_view event, const std::string& kingdom) {
    const std::vector<EventProperties> told = Told(event, kingdom);
    EXPECT_FALSE(told.empty()) << event << " was never reported for " << kingdom;
    return told.empty() ? EventProperties() : told.back();
}
