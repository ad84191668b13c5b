#include "tests/game/mixed/MixedLayout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <random>
#include <ranges>

#include "game/board/LayoutCheck.h"

namespace {

constexpr float Column = 108, Line = 68, CardWidth = 100, CardHeight = 135;

// Lays out one table and hands out its slots.
struct Designer {
    std::mt19937& dice;
    Data table;
    List<Vec2> places;
    List<int> plain;

    int Between(int least, int most) { return least + static_cast<int>(dice() % (most - least + 1)); }

    int Lay(float x, float y) {
        places.Add({x, y});
        plain.Add(table.NumOfCards);
        table.CardPosition.Add(fmt::format("({},{})", x, y));
        table.CardRotation.Add(0);
        return table.NumOfCards++;
    }

    // Three lines of cards like bricks, with gaps.
    void LayWall(float left, int columns) {
        for (int line = 0; line < 3; line++)
            for (int column = 0; column < columns - line % 2; column++)
                if (dice() % 5 > 0) Lay(left + Column * (column + line % 2 / 2.f), 140 - Line * line);
    }

    void LayCloud(float x) {
        constexpr std::pair<const char*, const char*> wishes[] = {
            {"suit", "Spades"}, {"suit", "Hearts"}, {"color", "Red"}, {"color", "Black"}, {"rank", "6"}};
        CloudPatchData cloud{.CloudForm = "_2x2", .CloudPosition = {x, 36}};
        for (int i = 0; i < 4; i++) cloud.CardIndexes.Add(Lay(x + Column * (i % 2 - 0.5f), i < 2 ? 106 : -34));
        for (int kite = Between(1, 2); kite > 0; kite--) {
            const auto [type, value] = wishes[dice() % std::size(wishes)];
            cloud.KiteDatas.Add({.Position = {kite == 1 ? -58.f : 60.f, 20}, .Type = type, .Value = value});
        }
        table.CloudPatches.Add(cloud);
    }

    void Cover() {
        for (int slot = 0; slot < places.Count(); slot++) {
            Depended_On covered{slot};
            for (int above = slot + 1; above < places.Count(); above++)
                if (std::abs(places[above].x - places[slot].x) < CardWidth &&
                    std::abs(places[above].y - places[slot].y) < CardHeight)
                    covered.depend.Add(above);
            if (!covered.depend.empty()) table.DependedOn.Add(covered);
        }
    }

    // A plain slot, or -1, which LayoutCheck refuses.
    int Take(const std::function<bool(int)>& suits = [](int) { return true; }) {
        std::ranges::shuffle(plain, dice);
        const int found = plain.IndexWhere(suits);
        if (found < 0) return -1;
        const int slot = plain[found];
        plain.RemoveAt(found);
        return slot;
    }
    // Cards that need each other must be in view together on a wide table.
    int TakeNear(int other) {
        return Take([=, this](int slot) { return other >= 0 && std::abs(places[slot].x - places[other].x) < 5 * Column; });
    }
    int TakeCovered() {
        return Take([this](int slot) { return std::ranges::count(table.DependedOn, slot, &Depended_On::index) > 0; });
    }
};

void AddKeyAndDoor(Designer& d) {
    const int key = d.Take();
    d.table.FishCards.AddAll(List<FishCard>{{key, 1}, {d.TakeNear(key), 2}});
}

void AddRope(Designer& d) {
    const int one = d.Take(), other = d.TakeNear(one);
    d.table.DataOfRope.Add({std::max(one, other), std::min(one, other)});
}

void AddGems(Designer& d) {
    const int shield = d.Take(), hasThree = d.Between(0, 3) > 0;
    d.table.GemBlockerCards.Add({shield, hasThree});
    for (int gem = hasThree ? 3 : 5; gem > 0; gem--) d.table.GemCards.Add({d.TakeNear(shield), shield});
}

// Each adds one of its kind. The kinds that shape the whole table add nothing here. A new kind comes last, so that older deals
// can be played without it.
const List<std::pair<std::string, void (*)(Designer&)>> Specials = {
    {"lock", [](Designer& d) { d.table.LockedCards.Add(d.Take()); }},
    {"bomb", [](Designer& d) { d.table.BC.Add({d.Take(), d.Between(3, 14)}); }},
    {"freeze", [](Designer& d) { d.table.FreezeCards.Add(d.Take()); }},
    {"pirate", [](Designer& d) { d.table.PirateCard.Add(d.Take()); }},
    {"mirror", [](Designer& d) { d.table.MirrorCards.Add(d.Take()); }},
    {"up/down", [](Designer& d) { d.table.IncrementalCards.Add({d.Take(), d.Between(0, 1) * 2 - 1}); }},
    {"drape", [](Designer& d) { d.table.ColorCards.Add({d.Take(), d.Between(0, 5)}); }},
    {"tint", [](Designer& d) { d.table.TintCards.Add({d.Take(), d.Between(1, 2)}); }},
    {"double", [](Designer& d) { d.table.DoubleValueCardsV2.Add({d.Take(), d.Between(10, 12)}); }},
    {"colour wild", [](Designer& d) { d.table.ColorWildCards.Add({d.Take(), d.Between(1, 2)}); }},
    {"wild", [](Designer& d) { d.table.WildCards.Add(d.Take()); }},
    {"plus", [](Designer& d) { d.table.PlusCards.Add({d.TakeCovered(), d.Between(1, 3)}); }},
    {"key", AddKeyAndDoor},
    {"rope", AddRope},
    {"gems", AddGems},
    {"kites", nullptr},
    {"basket", nullptr},
    {"train", nullptr},
    {"wide", nullptr},
    {"blocker lock", [](Designer& d) { d.table.BlockerLockedCards.Add(d.Take()); }},
};

Data OneTable(std::mt19937& dice, const List<std::string>& kinds) {
    Designer d{dice};
    const bool hasBasket = kinds.Contains("basket");
    const int columns = kinds.Contains("wide") ? d.Between(13, 15) : kinds.Contains("train") ? d.Between(4, 5) : d.Between(5, 7);
    const float left = hasBasket ? -300 : -580;
    d.LayWall(left, columns);
    if (kinds.Contains("kites")) d.LayCloud(left + Column * (columns + 1));
    d.Cover();
    d.table.IsScrollableLevel = kinds.Contains("wide");
    d.table.NumberOfDeckCards = d.Between(4, 24);
    if (hasBasket) {
        d.table.IsBalloonBasketLevel = true;
        d.table.BalloonCardsEase = LevelEase::Easy;
        d.table.NumberOfBalloonBasketCards = 3;
    }
    for (const std::string& kind : kinds) {
        const auto add = Specials.Find([&](const auto& special) { return special.first == kind; })->second;
        for (int count = d.Between(1, 2); count > 0 && add; count--) add(d);
    }
    // The pairs that may share a card
    Data& table = d.table;
    if (!table.TintCards.empty() && !table.DoubleValueCardsV2.empty() && dice() % 2)
        table.TintCards[0].index = table.DoubleValueCardsV2[0].index;
    if (!table.ColorCards.empty() && dice() % 2) {
        for (const PlusCard& plus : table.PlusCards) table.ColorCards[0].index = plus.index;
        for (const ColorWildCard& wild : table.ColorWildCards) table.ColorCards[0].index = wild.index;
        for (const int wild : table.WildCards) table.ColorCards[0].index = wild;
    }
    return table;
}

}

MixedLayout::MixedLayout(unsigned seed, int kinds) {
    std::mt19937 dice(seed);
    do {
        Kinds.clear();
        for (const auto& special : Specials | std::views::take(kinds)) Kinds.Add(special.first);
        std::ranges::sort(Kinds);
        std::ranges::shuffle(Kinds, dice);
        Kinds.resize(2 + dice() % 4);
        if (const char* wanted = std::getenv("KIND"); wanted && !Kinds.Contains(wanted)) Kinds.back() = wanted;
        // Several tries for one mix, or those that need many slots would be rare.
        for (int tries = 0; tries < 20; tries++) {
            Layout = OneTable(dice, Kinds);
            for (int later = Kinds.Contains("train") ? 1 + dice() % 2 : 0; later > 0; later--)
                Layout.ExtraSegments.Add(MakeShared<Data>(OneTable(dice, Kinds)));
            if (FaultOf(Layout).empty()) break;
        }
    } while (!FaultOf(Layout).empty() || !FlawOf(Layout).empty());
}
