/*
 * Draws named figures by chance: from widths of rows, from pictures in text, around circles, or
 * along ground that rises and falls. MiddleFigure, SideFigure and BroadFigure each pick one of the
 * drawing functions and call it; an entry that stands several times in a list comes up more often.
 * Figures made of rows go through Layered, which chooses the row on top. All share the caller's
 * dice, so a changed list or an added throw alters what the same seed draws from there on.
 */
#include "tools/levels/composing/Figures.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

constexpr float Line = CardHeight / 2;

// Rows of these widths from the top down.
Shape Rows(const std::vector<int>& widths) {
    Shape shape;
    float y = 0;
    // Rows are centred one by one, so widths that differ by one lie like bricks, half a column
    // apart.
    for (int width : widths) shape = shape + Row(width).At(0, y -= Line);
    return shape.Centred();
}

// Chooses the row that lies on top: mostly the lowest, which is nearest to the player's hand.
Shape Layered(Dice& dice, const Shape& rows) {
    const auto [low, high] = std::ranges::minmax_element(rows, {}, &Place::Y);
    // Counts rows by height, so they must be level and a Line apart. With five rows the picks are
    // 0, 0, 0, 4, 2 and 2: the lowest in half of the cases, the top one in a sixth, the middle one
    // in a third. With four, the two middle rows share that third.
    const int count = static_cast<int>(std::lround((high->Y - low->Y) / Line)) + 1;
    return rows.Ridged(low->Y + Line * dice.Pick({0, 0, 0, count - 1, count / 2, (count - 1) / 2}));
}

// Keeps the order of the cards, so who lies on top stays the same.
Shape UpsideDown(const Shape& shape) {
    Shape turned = shape;
    for (Place& card : turned) card.Y = -card.Y, card.Turn = -card.Turn;
    return turned;
}

// ---- Figures of rows ----

struct Profile {
    const char* Name;
    std::vector<int> Widths;  // of the smallest one
};

// clang-format off
const Profile Profiles[] = {
    {"peak", {1, 2}},           {"peak", {1, 2, 3}},         {"peak", {1, 2, 3, 4}},       {"peak", {1, 2, 3, 4, 5}},
    {"funnel", {2, 1}},         {"funnel", {3, 2, 1}},       {"funnel", {4, 3, 2, 1}},
    {"diamond", {1, 2, 1}},     {"diamond", {1, 2, 3, 2, 1}},
    {"drop", {1, 2, 3, 2}},     {"kite", {2, 3, 2, 1}},      {"balloon", {2, 3, 2, 1, 1}},
    {"hourglass", {2, 1, 2}},   {"hourglass", {3, 2, 1, 2, 3}},
    {"wall", {1, 2, 1, 2}},     {"wall", {2, 1, 2, 1, 2}},   {"braid", {1, 2, 1, 2, 1}},
    {"bell", {1, 2, 2, 3}},     {"bell", {1, 2, 2, 2, 3}},   {"fir", {1, 2, 1, 2, 3}},
    {"goblet", {3, 2, 1, 1, 2}},{"cup", {3, 2, 1, 2}},       {"mushroom", {1, 2, 3, 1, 1}},
    {"house", {1, 2, 3, 2, 2}}, {"pawn", {1, 1, 2, 3}},      {"vase", {2, 1, 2, 3, 2}},
    {"column", {1, 1}},         {"column", {1, 1, 1}},       {"column", {1, 1, 1, 1}},     {"column", {1, 1, 1, 1, 1}},
    {"pillar", {2, 1, 1, 1, 2}},{"rocket", {1, 1, 1, 2}},    {"torch", {2, 1, 1, 1}},
};
// clang-format on

Figure Profiled(Dice& dice) {
    // These are copies, so widening them leaves the list alone. One more card in each row turns 1,
    // 2, 3 into 2, 3, 4, which keeps the outline but blunts the tip.
    auto [name, widths] = dice.Pick(Profiles);
    const int wider = dice.Pick({0, 0, 0, 0, 1, 1, 2});
    for (int& width : widths) width += wider;
    return {name, Layered(dice, Rows(widths))};
}

using Picture = std::pair<const char*, const char*>;

const Picture Emblems[] = {
    {"heart", " o   o\no o o o\n o o o\n  o o\n   o"},
    {"heart", " o   o\no o o o\n o o o\n  o o"},
    {"tower", "o   o\no o o\n o o\no o o"},
    {"tower", "o   o\n o o\n o o\no o o"},
    {"crown", "o   o   o\n o o o o\n  o o o"},
    {"crown", "o   o   o\n o o o o\no o o o o"},
    {"ring", "   o\n  o o\n o   o\n  o o\n   o"},
    {"ring", "  o o\n o   o\no     o\n o   o\n  o o"},
    {"cross", "o   o\n o o\n  o\n o o\no   o"},
    {"gate", " o o o\no o o o\no     o\no     o"},
    {"gate", "  o\n o o\no   o\no   o"},
    {"roof", "   o\n  o o\n o   o\no     o"},
    {"roof", "    o\n   o o\n  o o o\n o o o o\no o   o o"},
    {"horseshoe", "o     o\no     o\n o   o\n  o o"},
    {"anchor", "   o\n   o\no  o  o\n o o o\n  o o"},
    {"butterfly", "o     o\n o   o\n  o o\n o   o\no     o"},
    {"tulip", "o o o\n o o\n  o\no o o\n o o"},
    {"twin peaks", " o   o\no o o o\n o o o"},
    {"boat", "   o\n  o o\no o o o\n o o o"},
    {"owl", "o   o\n o o\no o o\n o o"},
};

const Picture Slants[] = {
    {"stairs", "o\n o\n  o\n   o"},
    {"stairs", "o o\n o o\n  o o"},
    {"stairs", "o o\n o o\n  o o\n   o o"},
    {"stairs", "o o\n o o\n  o o\n   o o\n    o o"},
    {"sail", "o\no o\no o o"},
    {"sail", "o\no\no o\no o\no o o"},
    {"sail", "o\n o\no o\n o o\no o o"},
    {"wing", "o o o\n o o o\n    o o"},
    {"wing", "o\n o o\n  o o o\n   o o"},
    {"arrow", "o\n o\n  o\n o\no"},
    {"arrow", "o o\n o o\n  o o\n o o\no o"},
    {"fin", "o\n o\no o\n o\no"},
    {"zigzag", "o\n o\no\n o\no"},
    {"zigzag", "o o\n o o\no o\n o o"},
    {"boot", "o\no\n o\no o o"},
};

Figure Emblem(Dice& dice) {
    const auto [name, picture] = dice.Pick(Emblems);
    return {name, Layered(dice, Drawn(picture))};
}

Figure Slanted(Dice& dice) {
    const auto [name, picture] = dice.Pick(Slants);
    Shape cards = Drawn(picture);
    // Turned over before the layering, so that the lowest row is the one that is lowest in the
    // end.
    if (dice.OneIn(2)) cards = cards.Flipped();
    if (dice.OneIn(3)) cards = UpsideDown(cards);
    return {name, Layered(dice, cards)};
}

// ---- Round figures ----

Shape Spread(Dice& dice) {
    const int cards = dice.Pick({3, 5, 5, 7});
    const float radius = dice.Between(20, 28) * 10.f;
    // The angle is thrown per gap: five cards at 16 degrees spread over 64.
    return Fan(cards, radius, (cards - 1) * dice.Between(15, 20));
}

Figure Hand(Dice& dice) {
    const Shape fan = Spread(dice);
    // Either every other card lies on top, or the middle ones do.
    const Shape hand = dice.OneIn(3) ? fan.Woven() : fan.Gathered();
    switch (dice.Between(0, 3)) {
        case 0: return {"shell", (hand + Shape{{0, -62}}).Centred()};
        case 1: return {"mirrored fans", hand.At(0, 112) + UpsideDown(hand).At(0, -112)};
        case 2: return {"two fans", hand.At(0, 100) + hand.At(0, -100)};
        default: return {"fan", hand};
    }
}

// Keeps the order of the fan, unlike a hand: each card lies over its neighbour on the left where
// they touch.
Figure Sweep(Dice& dice) { return {"sweep", Spread(dice)}; }

Figure Flower(Dice& dice) {
    const auto [petals, radius] = dice.Pick<std::pair<int, float>>({{6, 112}, {8, 135}, {10, 145}, {4, 100}});
    // The dice are thrown for any number of petals, but only four of them can stand crosswise.
    const float first = dice.OneIn(2) && petals == 4 ? 45 : 0;
    // The middle card is laid last, so it covers the inner ends of the petals that it touches.
    return {"flower", Wheel(petals, radius, first).Woven() + Shape{{0, 0}}};
}

Figure Windmill(Dice& dice) {
    const float first = dice.Pick({0, 45});
    return {"windmill", Wheel(4, 120, first) + Wheel(4, 120, first + 45) + Shape{{0, 0}}};
}

// Two or three rows around a circle, with up to this many cards in a row.
Figure Arc(Dice& dice, int least, int most) {
    const int width = dice.Between(least, most);
    const std::vector<int> widths = dice.Pick<std::vector<int>>(
        {{width - 1, width}, {width, width - 1}, {width - 1, width, width - 1}, {width, width - 1, width}});
    // Grows with the width, so that wide rows don't curl up more than narrow ones. A row of 4 gets
    // a radius of 220 to 440, and its outer cards stand about 84 to 42 degrees apart.
    const float radius = static_cast<float>(width * dice.Between(55, 110));
    // Layered needs level rows, so it must come before the bending, which keeps the order.
    const Shape rows = Layered(dice, Rows(widths));
    return dice.OneIn(2) ? Figure{"rainbow", rows.Bent(radius)} : Figure{"bowl", rows.Bent(-radius)};
}

// ---- Figures as broad as the table ----

// Bricks wherever `has` wants them. It is given a row from the top, and how far the ground has fallen there: it goes up and down
// by a row with every half card.
Shape Landscape(Dice& dice, int rows, const std::function<bool(int row, int fall)>& has) {
    const int reach = dice.Between(7, 11), slope = dice.Between(2, 5), shift = dice.Pick({0, slope});
    Shape shape;
    for (int row = 0; row < rows; row++)
        for (int half = -reach; half <= reach; half++) {
            // A zigzag that is the same on both sides. With a slope of 3 and no shift it runs 3,
            // 2, 1, 0, 1 from the middle outwards, a valley; shifted by the slope it starts at 0,
            // a peak.
            const int fall = std::abs((std::abs(half) + shift) % (2 * slope) - slope);
            // The fall changes by one with each half card, so this test takes every other place in
            // a row and moves over by half a card in the next: bricks.
            if ((row + fall) % 2 == 0 && has(row, fall)) shape.push_back({half * Column / 2, -row * Line});
        }
    return shape.Centred();
}

Figure Mountains(Dice& dice) {
    const int rows = dice.Between(3, 5), ground = dice.Between(0, 2);
    // Fills all below the ground's surface, and the lowest rows right across, so that with
    // `ground` above 0 the valleys have a floor.
    const Shape range = Landscape(dice, rows, [=](int row, int fall) { return row >= fall || row >= rows - ground; });
    return dice.OneIn(3) ? Figure{"icicles", Layered(dice, UpsideDown(range))} : Figure{"mountains", Layered(dice, range)};
}

Figure Waves(Dice& dice) {
    const int thick = dice.Pick({0, 2, 2});
    // The band spans three rows either way: `thick` only lifts it, from the rows fall to fall + 2
    // up to fall - 2 to fall. What leaves the five rows is cut off.
    Shape band = Landscape(dice, 5, [=](int row, int fall) { return row >= fall - thick && row <= fall + 2 - thick; });
    if (dice.OneIn(2)) band = UpsideDown(band);
    return {"waves", Layered(dice, band)};
}

Figure Chain(Dice& dice) {
    const bool isHollow = dice.OneIn(3);
    // Measured from the middle row, 2. Where the fall is 0 a single card joins the links; where it
    // is 2, a full link has cards in rows 0, 2 and 4, a hollow one in 0 and 4 only.
    const auto has = [=](int row, int fall) { return isHollow ? std::abs(row - 2) == fall : std::abs(row - 2) <= fall; };
    return {"chain", Layered(dice, Landscape(dice, 5, has))};
}

Figure Carpet(Dice& dice) {
    auto [name, widths] = dice.Pick(Profiles);
    // Widens all rows alike until the broadest has 7 to 10 cards: for 8, the widths 1, 2, 3 become
    // 6, 7, 8.
    const int wider = dice.Between(7, 10) - std::ranges::max(widths);
    for (int& width : widths) width += wider;
    return {std::string("great ") + name, Layered(dice, Rows(widths))};
}

Figure Eye(Dice& dice) {
    const int width = dice.Between(7, 9);
    const Shape lid = (Row(width - 1).At(0, Line) + Row(width)).Bent(width * dice.Between(13, 18) * 10.f);
    // Either the lower lid mirrors the upper one, or both arch the same way.
    return {"eye", dice.OneIn(2) ? lid.At(0, 105) + UpsideDown(lid).At(0, -105) : lid.At(0, 100) + lid.At(0, -100)};
}

using Draw = Figure (*)(Dice&);

}

Figure MiddleFigure(Dice& dice) {
    // Stored as plain function pointers, since a list of choices needs a single type.
    const Draw arc = [](Dice& dice) { return Arc(dice, 3, 5); };
    const Draw lone = [](Dice& dice) { return Figure{"star", dice.OneIn(2) ? Shape{{0, 0}} : Shape{{0, 110}, {0, -110}}}; };
    return dice.Pick(
        {Profiled, Profiled, Profiled, Profiled, Emblem, Emblem, Emblem, Hand, Hand, Flower, Windmill, arc, arc, lone})(dice);
}

Figure SideFigure(Dice& dice) {
    // One in 24 side figures is a sweep and five in 24 are slanted. The rest are middle figures, a
    // third of them tilted.
    if (dice.OneIn(4)) return dice.OneIn(6) ? Sweep(dice) : Slanted(dice);
    Figure figure = MiddleFigure(dice);
    // Turning can shift the outline, so the figure is centred again.
    if (dice.OneIn(3)) figure.Cards = figure.Cards.Turned(dice.Pick({-18, -12, -8, 8, 12, 18})).Centred();
    return figure;
}

Figure BroadFigure(Dice& dice) {
    // The same arcs as in the middle, but with 7 to 10 cards in their widest row.
    const Draw arc = [](Dice& dice) { return Arc(dice, 7, 10); };
    return dice.Pick({Mountains, Mountains, Mountains, Waves, Waves, Chain, Carpet, arc, arc, Eye})(dice);
}
