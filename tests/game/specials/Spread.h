#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <string>

#include "game/analytics/AnalyticsSDK.h"
#include "tests/game/board/Table.h"

// A layout of cards side by side, with these ranks (1 the Ace), all Spades unless `more` says otherwise.
inline std::string Spread(const List<int>& ranks, const std::string& more = "") {
    List<std::string> places;
    List<int> values;
    for (int slot = 0; slot < ranks.Count(); slot++) {
        places.Add(fmt::format("\"({},0)\"", -250 + 120 * slot));
        values.Add(ranks[slot] - 1);
    }
    return fmt::format(R"("NumOfCards":{},"CardPosition":[{}],"CardRotation":[{}],"MapSequence":[{}]{}{})", ranks.Count(),
                       fmt::join(places, ","), fmt::join(List<int>(ranks.size(), 0), ","), fmt::join(values, ","),
                       more.empty() ? "" : ",", more);
}

// The same with a talon of five under an Ace on the waste pile.
inline std::string OnAnAce(const List<int>& ranks, const std::string& more) {
    return Spread(ranks, more) + R"(,"NumberOfDeckCards":6,"DeckFirstCard":0)";
}

// Taps a card and lets the move come to rest.
inline void PlaySlot(Table& table, int slot, double seconds = 1) {
    table.Tap(*table.At(slot));
    table.game.Pass(seconds);
}

// The events of one kind that were reported so far.
inline List<EventProperties> Logged(std::string_view event, const std::string& kingdom) {
    List<EventProperties> found;
    for (const AnalyticsSDK::ReportedEvent& one : AnalyticsSDK::Reported(event))
        if (one.Properties.kingdom == kingdom) found.Add(one.Properties);
    return found;
}
