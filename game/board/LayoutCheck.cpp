#include "game/board/LayoutCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

#include "game/board/LevelLayout.h"
#include "game/cards/FishCardType.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/gem/GemCard.h"

namespace {

constexpr int CardValues = 52, MostTalonCards = 99, MostPlusCards = 5, MostExtraSegments = 4;
constexpr float HalfTableWidth = 685, HalfTableHeight = 335;  // a card further out can't be tapped

int GemsFor(const ShieldCard& shield) { return GemCard::SlotCount(static_cast<ShielType>(shield.Value)); }

// Takes the cards off as a player would. What covers itself in a circle, a key without its door, a shield without enough gems and
// a card that is tied to one below it stay, with all below them.
int FirstThatNeverLeaves(const Data& layout) {
    enum Way { Played, AsKey, AsDoor, ByGems };
    List<Way> way(layout.NumOfCards);
    List<int> covers(layout.NumOfCards), shieldOf(layout.NumOfCards, -1), gemsNeeded(layout.NumOfCards);
    List<int> tiedTo(layout.NumOfCards, -1);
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
        gemsNeeded[shield.index] = GemsFor(shield);
    }
    for (const auto& gem : layout.GemCards) shieldOf[gem.index] = gem.Value;
    for (const auto& rope : layout.DataOfRope) {
        tiedTo[rope.FirstIndex] = rope.SecondIndex;
        tiedTo[rope.SecondIndex] = rope.FirstIndex;
    }

    List<int> gone, keys, doors;
    const auto open = [&](int slot) {
        const int partner = tiedTo[slot];
        if (way[slot] == Played && partner < 0) gone.Add(slot);
        if (partner >= 0 && covers[partner] == 0 && !gone.Contains(slot)) gone.AddAll(List<int>{slot, partner});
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

bool IsCovered(const Data& layout, int slot) {
    return std::ranges::any_of(layout.DependedOn, [=](const auto& card) { return card.index == slot && !card.depend.empty(); });
}

template <class Special>
const Special* Outside(const List<Special>& specials, int lowest, int highest) {
    return specials.Find([=](const Special& one) { return one.Value < lowest || one.Value > highest; });
}

// Special cards that nothing clears, or that don't fit together.
std::string FaultOfSpecials(const Data& layout) {
    if (const auto* cloth = Outside(layout.ColorCards, 0, 5))
        return fmt::format("No suit lifts the cloth in slot {}", cloth->index);
    if (const auto* tint = Outside(layout.TintCards, 1, 2)) return fmt::format("The tint in slot {} has no colour", tint->index);
    if (const auto* wild = Outside(layout.ColorWildCards, 0, 2))
        return fmt::format("The wild card in slot {} has no colour", wild->index);
    for (const auto& plus : layout.PlusCards)
        if (plus.Value < 1 || plus.Value > MostPlusCards) return fmt::format("A card adds {} to the talon", plus.Value);
    const auto keys = std::ranges::count(layout.FishCards, static_cast<int>(FishCardType::SharkCard), &FishCard::Value);
    const auto doors = std::ranges::count(layout.FishCards, static_cast<int>(FishCardType::FishCard), &FishCard::Value);
    if (keys != doors || keys + doors != layout.FishCards.Count()) return fmt::format("{} keys for {} doors", keys, doors);
    for (const auto& gem : layout.GemCards)
        if (std::ranges::count(layout.GemBlockerCards, gem.Value, &ShieldCard::index) != 1)
            return fmt::format("The gem in slot {} has no shield", gem.index);
    for (const auto& shield : layout.GemBlockerCards)
        if (const auto gems = std::ranges::count(layout.GemCards, shield.index, &GemCards::Value); gems < GemsFor(shield))
            return fmt::format("The shield in slot {} has {} gems for {} places", shield.index, gems, GemsFor(shield));
    for (const auto& cloud : layout.CloudPatches)
        for (int slot : cloud.CardIndexes)
            if (IsCovered(layout, slot)) return fmt::format("Slot {} lies under a cloud and under a card", slot);
    if (layout.NumberOfBalloonBasketCards > BalloonBasketGameLevelUI::MostBalloons)
        return fmt::format("The basket has {} balloons", layout.NumberOfBalloonBasketCards);
    if (layout.pavedPathDetails && layout.pavedPathDetails->mainPath)
        for (const auto& plus : layout.PlusCards)
            if (layout.pavedPathDetails->mainPath->pathDependencies.Contains(plus.index))
                return fmt::format("The plus card in slot {} lies on the dog's path", plus.index);
    return "";
}

// The lists of special cards: what a level's file calls each, and what kind lies in its slots. A rope has a second slot besides.
void ForEachKind(const Data& layout, const auto& look) {
    look(layout.ColorCards, "ColorCards", "cloth");
    look(layout.TintCards, "TintCards", "tint");
    look(layout.DoubleValueCards, "DoubleValueCards", "double");
    look(layout.DoubleValueCardsV2, "DoubleValueCardsV2", "double");
    look(layout.PlusCards, "PlusCards", "plus");
    look(layout.WildCards, "WildCards", "wild");
    look(layout.ColorWildCards, "CW", "wild");
    look(layout.IncrementalCards, "IncrementalCards", "up/down");
    look(layout.LockedCards, "LockedCards", "lock");
    look(layout.BlockerLockedCards, "BlockerLockedCards", "lock");
    look(layout.BombCards, "BombCards", "bomb");
    look(layout.BC, "BC", "bomb");
    look(layout.FishCards, "FishCards", "key or door");
    look(layout.FreezeCards, "FreezeCard", "ice");
    look(layout.PirateCard, "PirateCard", "pirate");
    look(layout.MirrorCards, "MirrorCards", "mirror");
    look(layout.GemCards, "GC", "gem");
    look(layout.GemBlockerCards, "GBC", "shield");
    look(layout.DataOfRope, "RoapCards", "rope");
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
    ForEachKind(layout, [&](const auto& specials, const char* list, const char*) { allInRange(specials, list); });
    for (const auto& gem : layout.GemCards) inRange(gem.Value, "GC");
    for (const auto& rope : layout.DataOfRope) inRange(rope.SecondIndex, "RoapCards");
    for (const auto& cloud : layout.CloudPatches) {
        allInRange(cloud.CardIndexes, "kb");
        const bool isPlaced = cloud.CloudPosition.Count() >= 2 &&
                              std::ranges::all_of(cloud.KiteDatas, [](const auto& kite) { return kite.Position.Count() >= 2; });
        if (!isPlaced) return "A cloud or a kite has no place";
    }
    if (layout.pavedPathDetails && layout.pavedPathDetails->mainPath)
        allInRange(layout.pavedPathDetails->mainPath->pathDependencies, "PSP");
    if (fault.empty()) fault = FaultOfSpecials(layout);
    if (!fault.empty()) return fault;

    const int stuck = FirstThatNeverLeaves(layout);
    return stuck < 0 ? "" : fmt::format("Slot {} can never be cleared", stuck);
}

// An interrupted level remembers one kind for each card. A tint may go with two values, and a cloth may hide a plus or wild card.
std::string CardOfTwoKinds(const Data& layout) {
    std::map<int, List<std::string>> kinds;
    ForEachKind(layout, [&](const auto& specials, const char*, const char* kind) {
        for (const auto& special : specials) kinds[SlotOf(special)].Add(kind);
    });
    for (const auto& rope : layout.DataOfRope) kinds[rope.SecondIndex].Add("rope");

    const List<List<std::string>> allowed = {{"tint", "double"}, {"cloth", "plus"}, {"cloth", "wild"}};
    for (const auto& [slot, all] : kinds)
        if (all.Count() > 1 && !allowed.Contains(all)) return fmt::format("Slot {} is {}", slot, fmt::join(all, " and "));
    return "";
}

// Else a resume would find it elsewhere than the player left it.
bool BeginsAtLeftBorder(const Data& layout) {
    float leftmost = HalfTableWidth;
    for (const std::string& text : layout.CardPosition)
        if (const std::optional<Vec2> place = ReadPlace(text)) leftmost = std::min(leftmost, place->x);
    return leftmost == WideTableStart;
}

bool KeepsPartnersInView(const Data& layout) {
    const auto xOf = [&](int slot) { return ReadPlace(layout.CardPosition[slot]).value_or(Vec2()).x; };
    const auto areNear = [&](int one, int other) { return std::abs(xOf(one) - xOf(other)) <= FarthestPartner; };
    const auto hasItsOther = [&](const FishCard& card) {
        return std::ranges::any_of(layout.FishCards,
                                   [&](auto& other) { return other.Value != card.Value && areNear(card.index, other.index); });
    };
    return std::ranges::all_of(layout.FishCards, hasItsOther) &&
           std::ranges::all_of(layout.GemCards, [&](auto& gem) { return areNear(gem.index, gem.Value); }) &&
           std::ranges::all_of(layout.DataOfRope, [&](auto& rope) { return areNear(rope.FirstIndex, rope.SecondIndex); });
}

std::string FlawOfTable(const Data& layout) {
    if (!layout.BombCards.empty()) return "A bomb has no countdown: bombs belong in \"BC\"";
    if (!layout.PirateCard.empty() && !layout.FreezeCards.empty()) return "A pirate and frozen cards share a table";
    if (layout.IsBalloonBasketLevel && layout.IsScrollableLevel) return "A wide table would scroll under the basket";
    if (layout.IsScrollableLevel && !BeginsAtLeftBorder(layout)) return "A wide table doesn't begin at the left border";
    if (layout.IsScrollableLevel && !KeepsPartnersInView(layout)) return "Cards that need each other are never in view together";
    if (layout.IsBalloonBasketLevel && !layout.ExtraSegments.empty()) return "A train's later tables know of no basket";
    return CardOfTwoKinds(layout);
}

std::string FirstOfAllTables(const Data& layout, std::string (*complaint)(const Data&)) {
    std::string found = complaint(layout);
    for (int i = 0; i < layout.ExtraSegments.Count() && found.empty(); i++)
        if (const std::string later = complaint(*layout.ExtraSegments[i]); !later.empty())
            found = fmt::format("Segment {}: {}", i + 2, later);
    return found;
}

}

std::optional<Vec2> ReadPlace(const std::string& text) {
    Vec2 place;
    const size_t start = std::min(text.find_first_not_of("( "), text.size());
    if (std::sscanf(text.c_str() + start, "%f ,%f", &place.x, &place.y) != 2) return {};  // blanks don't count
    return place;
}

std::string FaultOf(const Data& layout) {
    if (layout.NumberOfDeckCards < 1) return "There is no first waste card";
    if (const int talon = LargestTalon(layout); talon > MostTalonCards) return fmt::format("The talon has {} cards", talon);
    if (layout.ExtraSegments.Count() > MostExtraSegments)
        return fmt::format("The train has {} stations", layout.ExtraSegments.Count() + 1);
    return FirstOfAllTables(layout, FaultOfTable);
}

std::string FaultOfDogPuzzle(const Data& layout) {
    const Shared<PavedPathDetails>& path = layout.pavedPathDetails;
    return path && path->mainPath && !path->mainPath->pathDependencies.empty() ? FaultOf(layout) : "The dog has no path";
}

std::string FlawOf(const Data& layout) { return FirstOfAllTables(layout, FlawOfTable); }
