#include "game/board/LayoutCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "game/board/LevelLayout.h"
#include "game/cards/FishCardType.h"
#include "game/cards/ShielType.h"
#include "game/foundation/constants/LevelFile.h"

namespace {

constexpr int CardValues = 52, MostTalonCards = 99, MostPlusCards = 5;
constexpr float HalfTableWidth = 685, HalfTableHeight = 335;  // a card further out can't be tapped

// Takes the cards off as a player would. What covers itself in a circle, a key without its door, and a shield without enough gems
// stay, with all below them.
int FirstThatNeverLeaves(const Data& layout) {
    enum Way { Played, AsKey, AsDoor, ByGems };
    List<Way> way(layout.NumOfCards);
    List<int> covers(layout.NumOfCards), shieldOf(layout.NumOfCards, -1), gemsNeeded(layout.NumOfCards);
    List<List<int>> below(layout.NumOfCards);
    for (const auto& covered : layout.DependedOn)
        for (int above : covered.depend) {
            covers[covered.index]++;
            below[above].Add(covered.index);
        }
    for (const auto& card : layout.FishCards)
        way[card.index] = card.Value == static_cast<int>(FishCardType::SharkCard) ? AsKey : AsDoor;
    for (const auto& shield : layout.GemBlockerCards) {
        way[shield.index] = ByGems;
        gemsNeeded[shield.index] = shield.Value == static_cast<int>(ShielType::ThreeGemShield) ? 3 : 5;
    }
    for (const auto& gem : layout.GemCards) shieldOf[gem.index] = gem.Value;

    List<int> gone, keys, doors;
    const auto open = [&](int slot) {
        if (way[slot] == Played) gone.Add(slot);
        if (way[slot] == AsKey) keys.Add(slot);
        if (way[slot] == AsDoor) doors.Add(slot);
        if (keys.empty() || doors.empty()) return;
        for (List<int>* pair : {&keys, &doors}) {
            gone.Add(pair->back());
            pair->pop_back();
        }
    };
    for (int slot = 0; slot < layout.NumOfCards; slot++)
        if (covers[slot] == 0) open(slot);
    for (int i = 0; i < gone.Count(); i++) {
        const int left = gone[i], shield = shieldOf[left];
        for (int slot : below[left])
            if (--covers[slot] == 0) open(slot);
        if (shield >= 0 && --gemsNeeded[shield] == 0) gone.Add(shield);
    }
    for (int slot = 0; slot < layout.NumOfCards; slot++)
        if (!gone.Contains(slot)) return slot;
    return -1;
}

// Experiments and harder levels have talons of their own.
int LargestTalon(const Data& layout) {
    const auto sizeOf = [](const auto& config) { return config ? config->talonCount : 0; };
    const auto& limited = layout.newNoMatchLimitConfig;
    return std::max({layout.NumberOfDeckCards, sizeOf(layout.hardDifficultyConfig), sizeOf(limited),
                     limited ? sizeOf(limited->hardDifficultyConfig) : 0});
}

// The table of one layout, whether it opens the level or comes later on a train.
std::string FaultOfTable(const Data& layout) {
    const int slots = layout.NumOfCards;
    if (slots < 1) return "There are no cards";
    if (layout.CardPosition.Count() < slots) return fmt::format("{} positions for {} slots", layout.CardPosition.Count(), slots);
    if (layout.CardRotation.Count() < slots) return fmt::format("{} rotations for {} slots", layout.CardRotation.Count(), slots);
    for (int slot = 0; slot < slots; slot++) {
        const std::optional<Vec2> place = ReadPlace(layout.CardPosition[slot]);
        const bool isInReach =
            place && (std::abs(place->x) <= HalfTableWidth || layout.IsScrollableLevel) && std::abs(place->y) <= HalfTableHeight;
        if (!isInReach) return fmt::format("Slot {} lies at \"{}\"", slot, layout.CardPosition[slot]);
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
    for (const auto& cloud : layout.CloudPatches) {
        allInRange(cloud.CardIndexes, "kb");
        const bool isPlaced = cloud.CloudPosition.Count() >= 2 &&
                              std::ranges::all_of(cloud.KiteDatas, [](const auto& kite) { return kite.Position.Count() >= 2; });
        if (!isPlaced) return "A cloud or a kite has no place";
    }
    if (layout.pavedPathDetails && layout.pavedPathDetails->mainPath)
        allInRange(layout.pavedPathDetails->mainPath->pathDependencies, "PSP");
    if (!fault.empty()) return fault;
    for (const auto& plus : layout.PlusCards)
        if (plus.Value < 1 || plus.Value > MostPlusCards) return fmt::format("A card adds {} to the talon", plus.Value);

    const int stuck = FirstThatNeverLeaves(layout);
    return stuck < 0 ? "" : fmt::format("Slot {} can never be cleared", stuck);
}

}

std::optional<Vec2> ReadPlace(const std::string& text) {
    Vec2 place;
    const size_t start = std::min(text.find_first_not_of('('), text.size());
    if (std::sscanf(text.c_str() + start, "%f,%f", &place.x, &place.y) != 2) return {};
    return place;
}

std::string FaultOf(const Data& layout) {
    if (layout.NumberOfDeckCards < 1) return "There is no first waste card";
    if (const int talon = LargestTalon(layout); talon > MostTalonCards) return fmt::format("The talon has {} cards", talon);
    std::string fault = FaultOfTable(layout);
    for (int i = 0; i < layout.ExtraSegments.Count() && fault.empty(); i++)
        if (const std::string later = FaultOfTable(*layout.ExtraSegments[i]); !later.empty())
            fault = fmt::format("Segment {}: {}", i + 2, later);
    return fault;
}
