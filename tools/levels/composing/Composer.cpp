/*
 * Composes a level from its number and a variation: takes the kinds planned for the number, picks
 * the room that they call for, finds a table of cards for it and hands out its slots to the
 * special cards. One Dice, seeded with both numbers, runs through all of this, so adding, dropping
 * or moving a throw changes what the same numbers give. Slots knows who lies over whom and which
 * slots are taken. When nothing suits it only raises a flag, and Compose drops the level at the
 * end.
 */
#include "tools/levels/composing/Composer.h"

#include <algorithm>
#include <bitset>
#include <cctype>
#include <cmath>
#include <functional>

#include "game/board/LayoutCheck.h"
#include "tools/levels/Covering.h"
#include "tools/levels/Layout.h"
#include "tools/levels/composing/Kinds.h"
#include "tools/levels/composing/Tables.h"

namespace {

constexpr Room Plain{860, TableRight - TableLeft, 22, 40}, BesideBasket{700, 960, 20, 32}, Scrolling{1750, 2400, 34, 48},
    Station{600, 1100, 9, 15};
// So many cards must lie open on a new table. Once the special cards are placed, one fewer will
// do.
constexpr int LeastOpen = 4, LeastOpenAtStation = 3;

// Hands out the slots of a table for special cards, each once.
class Slots {
public:
    using Test = std::function<bool(int slot)>;

    // Goes from the top card down, so that the set of each covering card is complete before it is
    // passed on. If 2 covers 1 and 1 covers 0, slot 0 gets both, even where 2 doesn't touch it.
    // The sets hold 64 slots; setting a higher one throws.
    Slots(Dice& dice, const Shape& cards) : dice_(dice), cards_(cards), above_(cards.size()) {
        for (int slot = Count() - 1; slot >= 0; slot--)
            for (int other = slot + 1; other < Count(); other++)
                if (Covers(cards[other], cards[slot])) above_[slot] |= above_[other], above_[slot].set(other);
    }

    int Count() const { return static_cast<int>(cards_.size()); }
    int CardsAbove(int slot) const { return static_cast<int>(above_[slot].count()); }
    bool IsOpen(int slot) const { return above_[slot].none(); }
    bool IsUnder(int slot, int other) const { return above_[slot][other]; }
    bool AreStacked(int one, int other) const { return IsUnder(one, other) || IsUnder(other, one); }
    bool CoversAny(int slot) const {
        return CountWhere([&](int other) { return IsUnder(other, slot); }) > 0;
    }
    float Apart(int one, int other) const { return std::hypot(cards_[one].X - cards_[other].X, cards_[one].Y - cards_[other].Y); }
    int OpenPlainCards() const {
        return CountWhere([&](int slot) { return IsOpen(slot) && !taken_[slot]; });
    }

    // Whether a larger card would still look as if it lay beside its neighbours.
    bool HasRoomToGrow(int slot) const {
        Place grown = cards_[slot];
        grown.Size = DoubleCardSize;
        // Cards above or below it in a stack don't count; only one that has no such tie to it can
        // rule the slot out.
        return CountWhere(
                   [&](int other) { return other != slot && !AreStacked(slot, other) && Hidden(cards_[other], grown) > 0; }) == 0;
    }

    void Reserve(int slot) { taken_.set(slot); }

    int Take(const Test& suits) {
        std::vector<int> free;
        for (int slot = 0; slot < Count(); slot++)
            if (!taken_[slot] && suits(slot)) free.push_back(slot);
        // Slot 0 is only a stand-by that lets callers go on without a check: it isn't reserved and
        // may be in use already. The flag makes Compose throw the level away.
        if (free.empty()) return hasRunOut_ = true, 0;
        const int slot = dice_.Pick(free);
        Reserve(slot);
        return slot;
    }

    // Up to that many, each with its mirror image where that is free.
    std::vector<int> TakeTwins(int most, const Test& suits = [](int) { return true; }) {
        // Two cards make a pair, so 4 means one or two pairs, and 2 means one, though the dice are
        // still thrown. Less than 2 isn't allowed, as it leaves the dice nothing to choose from. A
        // card on the middle line is its own mirror image and already taken, so it comes alone.
        std::vector<int> slots;
        for (int pairs = dice_.Between(1, most / 2); pairs > 0; pairs--) {
            const int slot = Take(suits);
            slots.push_back(slot);
            for (int twin = 0; twin < Count(); twin++)
                if (!taken_[twin] && AreTwins(slot, twin) && suits(twin)) Reserve(twin), slots.push_back(twin);
        }
        return slots;
    }

    bool HasRunOut() const { return hasRunOut_; }

private:
    // Mirrored at X = 0, with less than 2 units of play for rounding.
    bool AreTwins(int one, int other) const {
        return std::abs(cards_[one].X + cards_[other].X) < 2 && std::abs(cards_[one].Y - cards_[other].Y) < 2;
    }
    int CountWhere(const Test& test) const {
        int count = 0;
        for (int slot = 0; slot < Count(); slot++) count += test(slot);
        return count;
    }

    // Both are only referred to: they must outlive the slots, and the cards must stay as they are,
    // since what lies above whom is worked out once.
    Dice& dice_;
    const Shape& cards_;
    std::vector<std::bitset<64>> above_;  // for each slot, all that must leave before it turns up
    std::bitset<64> taken_;
    bool hasRunOut_ = false;
};

// ---- The special cards ----

constexpr int Key = 1, Door = 2, ThreeGems = 1, FiveGems = 0, RedCloth = 5, BlackCloth = 4;

// The door turns up early and holds cards down; the key must be dug out.
void AddKeyAndDoor(Dice&, Slots& slots, Data& with) {
    const int door = slots.Take([&](int slot) { return slots.CardsAbove(slot) <= 2 && slots.CoversAny(slot); });
    // Being stacked counts through other cards too, so the key can't end up anywhere beneath the
    // door, which would hold it down.
    const int key = slots.Take([&](int slot) {
        return !slots.IsOpen(slot) && !slots.AreStacked(slot, door) && slots.Apart(slot, door) < FarthestPartner;
    });
    with.FishCards = {{key, Key}, {door, Door}};
}

// A rope lies over the table, so it ties open cards that aren't far apart.
void AddRope(Dice&, Slots& slots, Data& with) {
    const int one = slots.Take([&](int slot) { return slots.IsOpen(slot); });
    const int other =
        slots.Take([&](int slot) { return slots.IsOpen(slot) && slots.Apart(slot, one) > 200 && slots.Apart(slot, one) < 480; });
    // The higher slot comes first, whichever was taken first.
    with.DataOfRope = {{std::max(one, other), std::min(one, other)}};
}

void AddGems(Dice& dice, Slots& slots, Data& with) {
    const int shield = slots.Take([&](int slot) { return slots.IsOpen(slot) && slots.CoversAny(slot); });
    const bool hasFive = dice.OneIn(4);
    with.GemBlockerCards = {{shield, hasFive ? FiveGems : ThreeGems}};
    // A gem may lie open, unlike the key, but not beneath its shield at any depth.
    const auto isInReach = [&](int slot) { return !slots.IsUnder(slot, shield) && slots.Apart(slot, shield) < FarthestPartner; };
    for (int gems = hasFive ? 5 : 3; gems > 0; gems--) with.GemCards.Add({slots.Take(isInReach), shield});
}

// Kites hold a cloud over the four cards from this slot on.
void AddCloud(Dice& dice, Slots& slots, Data& with, int first) {
    using Wish = std::pair<const char*, const char*>;
    constexpr Wish easy[] = {{"color", "Red"}, {"color", "Black"}, {"suit", "Spades"}, {"suit", "Hearts"}};
    // Entries that stand twice come up twice as often: diamonds and clubs 2 times in 6 each,
    // either rank once in 6.
    constexpr Wish hard[] = {{"suit", "Diamonds"}, {"suit", "Clubs"}, {"suit", "Diamonds"},
                             {"suit", "Clubs"},    {"rank", "6"},     {"rank", "12"}};
    // Each of the two is a declaration of its own, so the left one is thrown first on every
    // compiler.
    const Wish left = dice.Pick(easy), right = dice.Pick(hard);
    with.CloudPatches.Add(Cloud(first, left, right));
    // The cloud chooses its slots without Take, so they are reserved here, before other kinds can
    // get them.
    for (int slot : with.CloudPatches.back().CardIndexes) slots.Reserve(slot);
}

void Add(Kind kind, Dice& dice, Slots& slots, Data& with) {
    const auto isCovered = [&](int slot) { return !slots.IsOpen(slot); };
    const auto comesEarly = [&](int slot) { return slots.CardsAbove(slot) <= 2; };
    // Twins take turns: up and down, red and black.
    const auto inTurns = [&](auto& list, const std::vector<int>& taken, int one, int other) {
        // Slots 7 and 12 with 1 and -1 become 7 up and 12 down, or the other way round. The values
        // are copies, so swapping them doesn't reach the caller.
        if (dice.OneIn(2)) std::swap(one, other);
        for (int slot : taken) list.Add({slot, one}), std::swap(one, other);
    };
    const auto addAll = [](List<int>& list, const std::vector<int>& taken) {
        list.insert(list.end(), taken.begin(), taken.end());
    };
    switch (kind) {
        case Kind::KeyAndDoor: return AddKeyAndDoor(dice, slots, with);
        case Kind::Rope: return AddRope(dice, slots, with);
        case Kind::Gems: return AddGems(dice, slots, with);
        case Kind::Plus: {
            // Given twice, so that twins add the same number of cards.
            const int cards = dice.Between(1, 3);
            return inTurns(with.PlusCards, slots.TakeTwins(2, isCovered), cards, cards);
        }
        case Kind::UpDown: return inTurns(with.IncrementalCards, slots.TakeTwins(4), 1, -1);
        case Kind::Wild: return addAll(with.WildCards, slots.TakeTwins(2, isCovered));
        case Kind::ColourWild: return inTurns(with.ColorWildCards, slots.TakeTwins(4, isCovered), 1, 2);
        case Kind::Double: {
            // The twin gets the next rank, and 12 goes back to 10: the pairs are 10 and 11, 11 and
            // 12, 12 and 10.
            const int rank = dice.Between(10, 12);
            const auto taken = slots.TakeTwins(2, [&](int slot) { return slots.HasRoomToGrow(slot); });
            return inTurns(with.DoubleValueCardsV2, taken, rank, rank == 12 ? 10 : rank + 1);
        }
        case Kind::Lock: return addAll(with.LockedCards, slots.TakeTwins(2, comesEarly));
        case Kind::Mirror: return addAll(with.MirrorCards, slots.TakeTwins(4));
        case Kind::ColourCloth: return inTurns(with.ColorCards, slots.TakeTwins(4, comesEarly), RedCloth, BlackCloth);
        case Kind::SuitCloth: {
            const int suit = dice.Between(0, 3);
            return inTurns(with.ColorCards, slots.TakeTwins(2, comesEarly), suit, (suit + 1) % 4);
        }
        case Kind::Tint: return inTurns(with.TintCards, slots.TakeTwins(4), 1, 2);
        case Kind::Freeze: return addAll(with.FreezeCards, slots.TakeTwins(2, comesEarly));
        case Kind::Bomb: {
            const int fuse = dice.Between(12, 16);
            return with.BC.Add({slots.Take(comesEarly), fuse});
        }
        case Kind::Pirate: return with.PirateCard.Add(slots.Take(comesEarly));
        case Kind::Basket:
            // At this ease the balloons keep the values that they are dealt.
            with.IsBalloonBasketLevel = true, with.BalloonCardsEase = LevelEase::MediumHard, with.NumberOfBalloonBasketCards = 3;
            return;
        case Kind::Wide: with.IsScrollableLevel = true; return;
        case Kind::Train:
        case Kind::Kites: return;  // they came with the table
    }
}

// ---- The tables ----

// A table that leaves the player a choice at the start, and still has something to uncover.
std::optional<Figure> FindTable(Dice& dice, const Room& room, int leastOpen, const Figure* first = nullptr) {
    // The dice run on between tries, so each one starts from a new state. Callers must be ready
    // for none.
    for (int tries = 0; tries < 20; tries++) {
        const std::optional<Figure> table = ComposeTable(dice, room, first);
        if (!table) continue;
        const Slots slots(dice, table->Cards);
        // At most half of the cards may lie open: with 22 cards and a least of 4, that is 4 to 11.
        if (const int open = slots.OpenPlainCards(); open >= leastOpen && open * 2 <= slots.Count()) return table;
    }
    return {};
}

}

std::optional<Level> Compose(int number, int variation) {
    const Kinds& kinds = PlannedKinds(number);
    const bool isTrain = kinds.contains(Kind::Train), hasKites = kinds.contains(Kind::Kites);
    // A level has one room, so the first kind that matches in this order decides.
    const Room& room = isTrain                        ? Station
                       : kinds.contains(Kind::Wide)   ? Scrolling
                       : kinds.contains(Kind::Basket) ? BesideBasket
                                                      : Plain;
    const int leastOpen = isTrain ? LeastOpenAtStation : LeastOpen;
    // The number fills the upper half of the seed and the variation the lower. A negative
    // variation would spill over the number.
    Dice dice(uint64_t(number) << 32 | variation);

    const Figure cloud{"cloud", UnderCloud(), CloudMargin};
    const std::optional<Figure> table = FindTable(dice, room, leastOpen, hasKites ? &cloud : nullptr);
    if (!table) return {};
    Level level{table->Name, table->Cards};
    level.Name[0] = static_cast<char>(std::toupper(level.Name[0]));
    // A train brings one later table, or two in 2 cases out of 3. Those are bare cards: the
    // special ones go on the first table only.
    for (int later = isTrain ? dice.Pick({1, 2, 2}) : 0; later > 0; later--) {
        const std::optional<Figure> next = FindTable(dice, room, leastOpen);
        if (!next) return {};
        level.LaterTables.push_back(next->Cards);
    }

    Slots slots(dice, level.Cards);
    if (hasKites) {
        AddCloud(dice, slots, level.With, 0);
        // The first group of the cloud's cards is taken to lie in the lowest slots. Unless its
        // first two cards mirror each other, a second group follows right behind it and gets a
        // cloud too.
        const bool isInTheMiddle = std::abs(level.Cards[0].X + level.Cards[1].X) < 1;
        if (!isInTheMiddle) AddCloud(dice, slots, level.With, static_cast<int>(cloud.Cards.size()));
    }
    // Each kind takes from what the earlier ones left, so their order matters as well.
    for (Kind kind : kinds) Add(kind, dice, slots, level.With);
    // Reserved cards no longer count as plain, so 3 of them must still lie open, or 2 at a
    // station.
    if (slots.HasRunOut() || slots.OpenPlainCards() < leastOpen - 1) return {};
    return level;
}
