/*
 * Decides which special kinds each level gets, walking from level 1 upwards and noting when a kind
 * was first and last seen. Hand-made levels are read for what they hold and so bring new kinds
 * into play; the others only get kinds already seen. As a level depends on those before it, the
 * whole plan is made on the first request and then merely looked up.
 */
#include "tools/levels/composing/Kinds.h"

#include <algorithm>
#include <map>

#include "game/foundation/constants/Limits.h"
#include "tools/levels/Levels.h"
#include "tools/levels/composing/Dice.h"

using enum Kind;

Kinds KindsOf(const Data& layout) {
    // Both sorts of cloth share one list: values 0 to 3 are suits, 4 and up are colours.
    const auto hasCloth = [&](bool ofColour) {
        constexpr int Suits = 4;
        return std::ranges::any_of(layout.ColorCards, [=](const ColorCard& cloth) { return (cloth.Value >= Suits) == ofColour; });
    };
    const std::pair<Kind, bool> all[] = {
        {KeyAndDoor, !layout.FishCards.empty()},
        {Plus, !layout.PlusCards.empty()},
        {UpDown, !layout.IncrementalCards.empty()},
        {Wide, layout.IsScrollableLevel},
        {Wild, !layout.WildCards.empty()},
        {Double, !layout.DoubleValueCardsV2.empty()},
        {Lock, !layout.LockedCards.empty()},
        {Basket, layout.IsBalloonBasketLevel},
        {Mirror, !layout.MirrorCards.empty()},
        {ColourCloth, hasCloth(true)},
        {Rope, !layout.DataOfRope.empty()},
        {Tint, !layout.TintCards.empty()},
        {Gems, !layout.GemCards.empty()},
        {Freeze, !layout.FreezeCards.empty()},
        {ColourWild, !layout.ColorWildCards.empty()},
        {Bomb, !layout.BC.empty()},
        {Pirate, !layout.PirateCard.empty()},
        {Train, !layout.ExtraSegments.empty()},
        {SuitCloth, hasCloth(false)},
        {Kites, !layout.CloudPatches.empty()},
    };
    Kinds found;
    for (const auto& [kind, isThere] : all)
        if (isThere) found.insert(kind);
    return found;
}

namespace {

constexpr size_t MostInALevel = 3;
constexpr int Overdue = 30;  // levels without a kind

// Of each group, a level has one at most.
const Kinds Rivals[] = {
    {Wide, Basket, Train, Kites},  // each shapes the table
    {Wide, Train, Bomb},           // a fuse burns in plain view
    {Pirate, Freeze},
    {Pirate, Bomb},
    {ColourCloth, SuitCloth},
    {Wild, ColourWild},
};

// The remote config has a prize for these.
bool HasBasket(int level) { return level % 10 == 4 || level == 72; }

// Bonus levels are found among these.
bool IsRestful(int level) { return level % 10 == 1 || level % 10 == 3; }

class Planner {
public:
    Kinds Next(int level) {
        const auto handMade = HandMadeLevels().find(level);
        Kinds kinds = handMade == HandMadeLevels().end() ? Plan(level) : KindsOf(handMade->second.With);
        if (handMade != HandMadeLevels().end() && !handMade->second.LaterTables.empty()) kinds.insert(Train);
        // A new kind gets this level as First, which try_emplace never changes afterwards; Last
        // moves on with every level that has the kind.
        for (Kind kind : kinds) seen_.try_emplace(kind, Seen{level}).first->second.Last = level;
        return kinds;
    }

private:
    struct Seen {
        int First = 0, Last = 0;
    };

    Kinds Plan(int level) const {
        Dice dice(level);
        Kinds kinds;
        // Refuses silently, so the order of calls is the order of precedence: what comes first
        // takes the room and shuts out its rivals. Adding a kind twice changes nothing.
        const auto add = [&](Kind kind) {
            const auto forbids = [&](const Kinds& rivals) {
                return rivals.contains(kind) && std::ranges::any_of(kinds, [&](Kind other) { return rivals.contains(other); });
            };
            const bool isTooHarsh = IsRestful(level) && (kind == Bomb || kind == Pirate);
            if (kinds.size() < MostInALevel && !isTooHarsh && std::ranges::none_of(Rivals, forbids)) kinds.insert(kind);
        };
        // Goes first, before rivals such as Wide can take its place. The loop below skips it, so
        // planned levels have it nowhere else.
        if (seen_.contains(Basket) && HasBasket(level)) add(Basket);

        // The longer a kind was missing, the more lots it has.
        std::vector<Kind> lots;
        std::multimap<int, Kind> overdue;
        for (const auto& [kind, seen] : seen_) {
            if (kind == Basket) continue;
            const int known = level - seen.First, missing = level - seen.Last;
            // A kind first seen at level 20 is tried again at 21, 22, 24 and 27.
            if (known == 1 || known == 2 || known == 4 || known == 7) add(kind);
            // Keyed by the last level, so that the longest missing is tried first below. One that
            // is refused keeps its Last and stays overdue.
            if (missing >= Overdue) overdue.emplace(seen.Last, kind);
            // Wide tables and trains take long to play.
            lots.insert(lots.end(), kind == Wide || kind == Train ? missing / 2 : missing, kind);
        }
        for (const auto& [last, kind] : overdue) add(kind);

        // Kinds added above count towards this number and may exceed it. Draws can be refused, so
        // ten are the limit and a level may end up with fewer.
        const size_t wanted = level < 200 ? dice.Pick({0, 1, 1, 1, 2, 2}) : dice.Pick({0, 1, 1, 1, 2, 2, 2, 2, 3, 3});
        for (int draws = 0; draws < 10 && kinds.size() < wanted; draws++) add(dice.Pick(lots));
        return kinds;
    }

    std::map<Kind, Seen> seen_;
};

}

const Kinds& PlannedKinds(int level) {
    static const std::vector<Kinds> plan = [] {
        Planner planner;
        std::vector<Kinds> all;
        for (int next = 1; next <= Constants::Limit::MaxLevels; next++) all.push_back(planner.Next(next));
        return all;
    }();
    // Levels count from 1; at() throws for 0 and for those past MaxLevels.
    return plan.at(level - 1);
}
