/*
 * Makes layouts of cards and rearranges them, as lists of places whose order says who lies on top.
 * The methods of Shape leave their own cards alone and return a changed copy, so calls can be
 * chained; moving goes through Changed, while Woven, Gathered and Ridged alter only the order.
 * Drawn, Peak and Fan centre what they make around the origin, about which turning and mirroring
 * take place.
 */
#include "tools/levels/Shapes.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

template <class Change>
Shape Changed(Shape shape, Change change) {
    std::ranges::for_each(shape, change);
    return shape;
}

}  // namespace

Shape Shape::At(float x, float y) const {
    return Changed(*this, [=](Place& card) { card.X += x, card.Y += y; });
}

Shape Shape::Turned(float degrees) const {
    const float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
    return Changed(*this, [=](Place& card) { card = {card.X * c - card.Y * s, card.X * s + card.Y * c, card.Turn + degrees}; });
}

Shape Shape::Flipped() const {
    return Changed(*this, [](Place& card) { card.X = -card.X, card.Turn = -card.Turn; });
}

// Mirrors the copy that was already moved left: with 400 apart, a card at X 10 goes to -190 and
// its twin to 190.
Shape Shape::Doubled(float apart) const { return At(-apart / 2, 0) + At(-apart / 2, 0).Flipped(); }

Shape Shape::Bent(float radius) const {
    // Cards stand as far apart at the foot as they did before, so that none slips over its neighbour.
    const auto [low, high] = std::ranges::minmax_element(*this, {}, &Place::Y);
    const float foot = radius > 0 ? low->Y - CardHeight / 2 : high->Y + CardHeight / 2;
    return Changed(*this,
                   [=](Place& card) {
                       // X becomes a length along the circle: at a radius of 500, a card at X 100
                       // turns 0.2 radians, about 11.5 degrees to the right. Under a negative
                       // radius angle and reach both change sign, so cards keep their side.
                       const float angle = card.X / radius, reach = radius + card.Y - foot;
                       card = {reach * std::sin(angle), reach * std::cos(angle), card.Turn - angle / Degree};
                   })
        .Centred();
}

// Needs at least one card. Measures between the cards' middles, whatever their turn or size.
Shape Shape::Centred() const {
    const auto [left, right] = std::ranges::minmax_element(*this, {}, &Place::X);
    const auto [low, high] = std::ranges::minmax_element(*this, {}, &Place::Y);
    return At(-(left->X + right->X) / 2, -(low->Y + high->Y) / 2);
}

Shape Shape::Woven() const {
    Shape below, above;
    for (size_t i = 0; i < size(); i++) (i % 2 ? above : below).push_back((*this)[i]);
    return below + above;
}

Shape Shape::Gathered() const {
    Shape sorted = *this;
    // The farthest cards come first and so lie lowest. Rounding makes mirror images count as
    // equally far, and the stable sort then keeps their former order.
    std::ranges::stable_sort(sorted, std::greater(), [](const Place& card) { return std::round(std::abs(card.X)); });
    return sorted;
}

Shape Shape::Ridged(float y) const {
    Shape sorted = *this;
    std::ranges::stable_sort(sorted, std::greater(), [=](const Place& card) { return std::round(std::abs(card.Y - y)); });
    return sorted;
}

Shape operator+(Shape below, const Shape& above) {
    below.insert(below.end(), above.begin(), above.end());
    return below;
}

Shape Drawn(std::string_view picture, float line) {
    std::vector<std::pair<char, Place>> cards;
    float x = 0, y = 0;
    for (char mark : picture) {
        if (mark == 'o' || std::isdigit(mark)) cards.push_back({mark == 'o' ? '0' : mark, {x, y}});
        // Each character is half a column wide; the step for a line break is undone by the reset
        // below.
        x += Column / 2;
        if (mark == '\n') x = 0, y -= line;
    }
    std::ranges::stable_sort(cards, {}, &std::pair<char, Place>::first);

    Shape shape;
    for (const auto& [layer, card] : cards) shape.push_back(card);
    return shape.Centred();
}

Shape Row(int cards, float step) {
    Shape shape;
    for (int i = 0; i < cards; i++) shape.push_back({(i - (cards - 1) / 2.f) * step, 0});
    return shape;
}

Shape Peak(int rows) {
    Shape shape;
    for (int row = 0; row < rows; row++) shape = shape + Row(row + 1).At(0, -row * CardHeight / 2);
    return shape.Centred();
}

Shape Fan(int cards, float radius, float degrees) {
    Shape shape;
    // Needs two cards or more, as it divides by one less. Five cards over 60 degrees turn by 30,
    // 15, 0, -15 and -30.
    for (int i = 0; i < cards; i++) shape = shape + Shape{{0, radius}}.Turned(degrees * (0.5f - i / (cards - 1.f)));
    return shape.Centred();
}

Shape Wheel(int cards, float radius, float first) {
    Shape shape;
    for (int i = 0; i < cards; i++) shape = shape + Shape{{0, radius}}.Turned(first - i * 360.f / cards);
    return shape;
}
