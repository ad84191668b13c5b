/*
 * Measures how cards overlap. A card's place in the shape is also its height in the pile: later
 * ones lie on top. Hidden computes the exact overlap of two cards by cutting one to the outline of
 * the other. Showing counts sample points instead, because several covers may overlap each other
 * and their parts can't simply be added up.
 */
#include "tools/levels/Covering.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

struct Point {
    float X, Y;
};

// Where a card lies, for asking about many points.
class Outline {
public:
    explicit Outline(const Place& card) : middle_{card.X, card.Y}, half_{CardWidth / 2 * card.Size, CardHeight / 2 * card.Size} {
        const float turn = card.Turn * std::numbers::pi_v<float> / 180;
        cos_ = std::cos(turn), sin_ = std::sin(turn);
    }

    // A point of the card, from -1 to 1 across it and up it.
    Point At(float across, float up) const {
        const float x = across * half_.X, y = up * half_.Y;
        return {middle_.X + x * cos_ - y * sin_, middle_.Y + x * sin_ + y * cos_};
    }
    // The other way round.
    Point Within(Point point) const {
        // Undoes the steps of At in reverse: shift, turn, then scale. The division needs a card
        // whose size isn't zero.
        const float x = point.X - middle_.X, y = point.Y - middle_.Y;
        return {(x * cos_ + y * sin_) / half_.X, (y * cos_ - x * sin_) / half_.Y};
    }
    bool Holds(Point point) const {
        const Point within = Within(point);
        // A point right on the edge doesn't count as held.
        return std::abs(within.X) < 1 && std::abs(within.Y) < 1;
    }
    // Counter-clockwise, which makes Area positive.
    std::array<Point, 4> Corners() const { return {At(-1, -1), At(1, -1), At(1, 1), At(-1, 1)}; }

private:
    Point middle_, half_;
    float cos_, sin_;
};

// A card that others have been cut off from. Each cut adds a corner at most.
struct Polygon {
    // Four corners and four cuts make eight at most, so twelve are enough.
    std::array<Point, 12> Corners;
    int Count = 0;

    // What lies left of x = 1, turned by a quarter: four cuts leave what lies within the square around the middle.
    Polygon CutAndTurned() const {
        Polygon rest;
        const auto keep = [&](Point point) { rest.Corners[rest.Count++] = {-point.Y, point.X}; };
        for (int i = 0; i < Count; i++) {
            const Point from = Corners[i], to = Corners[(i + 1) % Count];
            if (from.X <= 1) keep(from);
            // Adds the point where an edge crosses x = 1. Only one end lies beyond the line, so
            // the divisor is never zero. From (0, 0) to (2, 1) the crossing is (1, 0.5), kept as
            // (-0.5, 1).
            if ((from.X <= 1) != (to.X <= 1)) keep({1, std::lerp(from.Y, to.Y, (1 - from.X) / (to.X - from.X))});
        }
        return rest;
    }
    float Area() const {
        float twice = 0;
        for (int i = 0; i < Count; i++) {
            const Point from = Corners[i], to = Corners[(i + 1) % Count];
            twice += from.X * to.Y - to.X * from.Y;
        }
        return twice / 2;
    }
};

}  // namespace

float Hidden(const Place& below, const Place& above) {
    const float x = below.X - above.X, y = below.Y - above.Y, size = std::max(below.Size, above.Size);
    // Middles further apart than the diagonal of the larger card can't belong to cards that touch.
    if (x * x + y * y > (CardWidth * CardWidth + CardHeight * CardHeight) * size * size) return 0;

    const Outline lower(below);
    Polygon common;
    for (Point corner : Outline(above).Corners()) common.Corners[common.Count++] = lower.Within(corner);
    for (int side = 0; side < 4; side++) common = common.CutAndTurned();
    // The square from -1 to 1 has an area of 4. An equal card shifted by half its width leaves 1
    // by 2 of it, so 0.5 is hidden.
    return common.Area() / 4;
}

std::vector<float> Showing(const Shape& shape) {
    constexpr int Steps = 20;
    std::vector<float> parts;
    for (size_t i = 0; i < shape.size(); i++) {
        std::vector<Outline> covers;
        for (size_t j = i + 1; j < shape.size(); j++)
            if (Hidden(shape[i], shape[j]) > 0) covers.emplace_back(shape[j]);

        const Outline card(shape[i]);
        int seen = 0;
        // Odd numbers give the middles of 20 by 20 cells, from -0.95 to 0.95, so no point lies on
        // the card's own edge.
        for (int across = 1 - Steps; across < Steps; across += 2)
            for (int up = 1 - Steps; up < Steps; up += 2) {
                const Point point = card.At(float(across) / Steps, float(up) / Steps);
                seen += std::ranges::none_of(covers, [=](const Outline& cover) { return cover.Holds(point); });
            }
        parts.push_back(float(seen) / (Steps * Steps));
    }
    return parts;
}

Bounds BoundsOf(const Shape& cards) {
    // Starts at the middle of the first card, so there must be at least one.
    Bounds bounds{cards[0].X, cards[0].X, cards[0].Y, cards[0].Y};
    for (const Place& card : cards)
        for (Point corner : Outline(card).Corners())
            bounds = {std::min(bounds.Left, corner.X), std::max(bounds.Right, corner.X), std::min(bounds.Bottom, corner.Y),
                      std::max(bounds.Top, corner.Y)};
    return bounds;
}
