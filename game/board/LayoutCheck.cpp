#include "game/board/LayoutCheck.h"

#include <fmt/format.h>

#include <cstdio>

#include "game/board/LevelLayout.h"
#include "game/foundation/constants/LevelFile.h"

namespace {

constexpr int CardValues = 52;

// Takes the cards off from the top; a circle leaves its cards lying.
int FirstThatNeverOpens(const Data& layout) {
    List<int> covers(layout.NumOfCards);
    List<List<int>> below(layout.NumOfCards);
    for (const auto& covered : layout.DependedOn)
        for (int above : covered.depend) {
            covers[covered.index]++;
            below[above].Add(covered.index);
        }

    List<int> open;
    for (int slot = 0; slot < layout.NumOfCards; slot++)
        if (covers[slot] == 0) open.Add(slot);
    for (int i = 0; i < open.Count(); i++)
        for (int slot : below[open[i]])
            if (--covers[slot] == 0) open.Add(slot);
    return covers.IndexWhere([](int count) { return count > 0; });
}

// The table of one layout, whether it opens the level or comes later on a train.
std::string FaultOfTable(const Data& layout) {
    const int slots = layout.NumOfCards;
    if (slots < 1) return "There are no cards";
    if (layout.CardPosition.Count() < slots) return fmt::format("{} positions for {} slots", layout.CardPosition.Count(), slots);
    if (layout.CardRotation.Count() < slots) return fmt::format("{} rotations for {} slots", layout.CardRotation.Count(), slots);
    for (int slot = 0; slot < slots; slot++) {
        float x, y;
        if (std::sscanf(layout.CardPosition[slot].c_str(), "(%f,%f)", &x, &y) != 2)
            return fmt::format("Slot {} lies at \"{}\"", slot, layout.CardPosition[slot]);
    }

    if (!layout.MapSequence.empty() && layout.MapSequence.Count() < slots)
        return fmt::format("{} values for {} slots", layout.MapSequence.Count(), slots);
    for (int value : layout.MapSequence)
        if (value != Constants::LevelJson::MANIPULATE_INDEX && (value < 0 || value >= CardValues))
            return fmt::format("A card has the value {}", value);
    List<int> talon = layout.TalonSequence;
    talon.Add(layout.DeckFirstCard.value_or(Constants::LevelJson::NON_MATCH_INDEX));
    for (int value : talon)
        if (value < Constants::LevelJson::MANIPULATE_INDEX || value >= CardValues)
            return fmt::format("A talon card has the value {}", value);

    std::string fault;
    const auto inRange = [&](int slot, const char* list) {
        if (fault.empty() && (slot < 0 || slot >= slots)) fault = fmt::format("{} names slot {} of {}", list, slot, slots);
    };
    const auto allInRange = [&](const auto& specials, const char* list) {
        for (const auto& special : specials) inRange(SlotOf(special), list);
    };
    allInRange(layout.DependedOn, "DependedOn");
    for (const auto& covered : layout.DependedOn) allInRange(covered.depend, "DependedOn");
    allInRange(layout.PlusCards, "PlusCards");
    allInRange(layout.IncrementalCards, "IncrementalCards");
    allInRange(layout.LockedCards, "LockedCards");
    allInRange(layout.DoubleValueCards, "DoubleValueCards");
    allInRange(layout.DoubleValueCardsV2, "DoubleValueCardsV2");
    allInRange(layout.WildCards, "WildCards");
    allInRange(layout.BlockerLockedCards, "BlockerLockedCards");
    allInRange(layout.BombCards, "BombCards");
    allInRange(layout.BC, "BC");
    allInRange(layout.FishCards, "FishCards");
    allInRange(layout.TintCards, "TintCards");
    allInRange(layout.ColorWildCards, "CW");
    allInRange(layout.FreezeCards, "FreezeCard");
    allInRange(layout.ColorCards, "ColorCards");
    allInRange(layout.PirateCard, "PirateCard");
    allInRange(layout.MirrorCards, "MirrorCards");
    allInRange(layout.GemBlockerCards, "GBC");
    allInRange(layout.GemCards, "GC");
    for (const auto& gem : layout.GemCards) inRange(gem.Value, "GC");
    allInRange(layout.DataOfRope, "RoapCards");
    for (const auto& rope : layout.DataOfRope) inRange(rope.SecondIndex, "RoapCards");
    for (const auto& cloud : layout.CloudPatches) allInRange(cloud.CardIndexes, "kb");
    if (layout.pavedPathDetails && layout.pavedPathDetails->mainPath)
        allInRange(layout.pavedPathDetails->mainPath->pathDependencies, "PSP");
    if (!fault.empty()) return fault;

    const int stuck = FirstThatNeverOpens(layout);
    return stuck < 0 ? "" : fmt::format("Slot {} never opens: its covering runs in a circle", stuck);
}

}

std::string FaultOf(const Data& layout) {
    if (layout.NumberOfDeckCards < 1) return "There is no first waste card";
    std::string fault = FaultOfTable(layout);
    for (int i = 0; i < layout.ExtraSegments.Count() && fault.empty(); i++)
        if (const std::string later = FaultOfTable(*layout.ExtraSegments[i]); !later.empty())
            fault = fmt::format("Segment {}: {}", i + 2, later);
    return fault;
}
