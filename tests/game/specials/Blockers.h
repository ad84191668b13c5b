#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/board/Table.h"
#include "tests/game/match/Cards.h"

// A layout with these ranks side by side, a talon whose last rank is the first waste card, and more members of the document.
inline std::string SideBySide(const List<int>& ranks, const List<int>& talon, const std::string& more = "") {
    List<std::string> places;
    for (int i = 0; i < ranks.Count(); i++) places.Add(fmt::format("\"({},60)\"", 140 * i - 70 * (ranks.Count() - 1)));
    const auto values = [](List<int> all) {
        for (int& rank : all) rank--;
        return fmt::format("{}", fmt::join(all, ","));
    };
    return fmt::format(R"("NumOfCards":{},"CardPosition":[{}],"CardRotation":[{}],"MapSequence":[{}],)"
                       R"("NumberOfDeckCards":{},"TalonSequence":[{}]{}{})",
                       ranks.Count(), fmt::join(places, ","), fmt::join(List<int>(ranks.size(), 0), ","), values(ranks),
                       talon.Count(), values(talon), more.empty() ? "" : ",", more);
}

// Such a layout, dealt and at rest.
struct BlockerTable : Table {
    BlockerTable(const List<int>& ranks, const List<int>& talon, const std::string& more)
        : Table(SideBySide(ranks, talon, more)) {
        Settle();
    }

    bool IsAtRest() {
        const ProcessConfig& process = *ProcessConfig::Instance;
        return IsReady() && InputController::CanInput && process.MovingCards.empty() && !Rules().IsMoveBeingApplied &&
               Waste().GetTrueFunctionName().empty();
    }
    void Settle() {
        game.Pass(0.9);
        EXPECT_TRUE(game.Until([this] { return IsAtRest(); })) << Waste().GetTrueFunctionName();
    }
    void Play(int slot) {
        Tap(*At(slot));
        Settle();
    }
    void Turn() {
        Draw();
        Settle();
    }
    int Rank(int slot) { return At(slot)->Card_Number(); }
    int Talon() { return Board().Deck_Cards.Count(); }
};

// How often this was reported of an obstacle.
inline int Logged(const char* event, const char* phylum, const char* obstacle) {
    return static_cast<int>(std::ranges::count_if(AnalyticsSDK::Reported(event), [&](const auto& one) {
        return one.Properties.phylum == phylum && one.Properties.analyticsClass == obstacle;
    }));
}
