/*
 * Composes a table from figures and their mirror images: chooses a few, sets them out from the
 * centre line with equal gaps, and joins their cards. Arrange gives up when the gaps would be too
 * narrow, and Fills judges the finished table, so a result has passed both; a broad figure skips
 * the first.
 */
#include "tools/levels/composing/Tables.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "tools/levels/Covering.h"
#include "tools/levels/Layout.h"

namespace {

constexpr float TableHeight = TableTop - TableBottom, LeastHeight = 260;
constexpr float LeastGap = 26, MostGap = 130, MostLift = 80;

// A figure in the middle, if any, and those on the left from the inside out.
struct Lineup {
    std::vector<Figure> Figures;
    bool HasMiddle = false;

    bool IsMiddle(size_t place) const { return HasMiddle && place == 0; }
    int Count() const { return 2 * static_cast<int>(Figures.size()) - HasMiddle; }
};

Bounds RoomOf(const Figure& figure) {
    const auto [left, right, bottom, top] = BoundsOf(figure.Cards);
    return {left - figure.Margin, right + figure.Margin, bottom - figure.Margin, top + figure.Margin};
}

Lineup ChooseFigures(Dice& dice, const Room& room) {
    const bool isWide = room.LeastWidth > TableRight - TableLeft;
    const int count = isWide ? dice.Between(4, 7) : dice.Pick({2, 2, 3, 3, 3, 3, 3, 4, 5, 5});
    // An odd count needs a middle: 5 gives one there and two on the left, which mirroring makes
    // four.
    Lineup lineup{.HasMiddle = count % 2 == 1};
    if (lineup.HasMiddle) lineup.Figures.push_back(MiddleFigure(dice));
    for (int pair = 0; pair < count / 2; pair++) {
        // The same figure again and again makes a calm pattern.
        const bool isRepeated = !lineup.Figures.empty() && dice.OneIn(5);
        lineup.Figures.push_back(isRepeated ? Figure(lineup.Figures.back()) : SideFigure(dice));
    }
    return lineup;
}

std::optional<Figure> Arrange(Dice& dice, const Room& room, const Lineup& lineup, size_t first) {
    float taken = 0;
    for (size_t place = 0; place < lineup.Figures.size(); place++)
        taken += RoomOf(lineup.Figures[place]).Width() * (lineup.IsMiddle(place) ? 1 : 2);
    // Each figure has half a gap on both sides, so there are as many gaps as figures: 1000 wide
    // with 700 taken by three gives 100. Figures too wide for the room make it negative, which is
    // refused as well.
    const float gap = std::floor(std::min((room.MostWidth - taken) / lineup.Count(), MostGap));
    if (gap < LeastGap) return {};

    // The figures stand level, or on a line that rises or falls from the middle outwards.
    const int rise = dice.Between(-1, 1);
    std::vector<Shape> placed;
    std::vector<std::string> names;
    float inner = gap / 2;
    for (size_t place = 0; place < lineup.Figures.size(); place++) {
        const Figure& figure = lineup.Figures[place];
        const Bounds bounds = RoomOf(figure);
        // Half the free height less 8: with 120 to spare, a figure may move by 52.
        const float lift = std::floor(std::clamp((TableHeight - bounds.Height()) / 2 - 8, 0.f, MostLift));
        const Shape lifted = figure.Cards.At(0, lift * (place % 2 ? rise : -rise));
        placed.push_back(lineup.IsMiddle(place) ? lifted : lifted.Doubled(2 * std::round(inner + bounds.Right)));
        // `inner` is how far from the centre line the next figure begins. With a gap of 40 and a
        // middle 200 wide it goes from 20 to 20 + 100 + 20 = 140, one gap past the middle's edge.
        inner += bounds.Width() / (lineup.IsMiddle(place) ? 2 : 1) + (lineup.IsMiddle(place) ? gap / 2 : gap);
        if (std::ranges::count(names, figure.Name) == 0) names.push_back(figure.Name);
    }
    // Only the order of the cards changes here, as their places are already settled.
    std::swap(placed[0], placed[first]);
    Figure table{fmt::format("{}", fmt::join(names, ", "))};
    for (const Shape& cards : placed) table.Cards = table.Cards + cards;
    return table;
}

bool Fills(const Shape& cards, const Room& room) {
    const int count = static_cast<int>(cards.size());
    if (count < room.LeastCards || count > room.MostCards) return false;
    const Bounds bounds = BoundsOf(cards);
    return bounds.Width() >= room.LeastWidth && bounds.Width() <= room.MostWidth && bounds.Height() >= LeastHeight &&
           bounds.Height() <= TableHeight;
}

}

std::optional<Figure> ComposeTable(Dice& dice, const Room& room, const Figure* first) {
    std::optional<Figure> table;
    // `first` rules out the broad figure, which would leave it no place.
    if (!first && dice.OneIn(12)) {
        table = BroadFigure(dice);
    } else {
        Lineup lineup = ChooseFigures(dice, room);
        const size_t place = first ? dice.Between(0, static_cast<int>(lineup.Figures.size()) - 1) : 0;
        if (first) lineup.Figures[place] = *first;
        table = Arrange(dice, room, lineup, place);
    }
    return table && Fills(table->Cards, room) ? table : std::nullopt;
}
