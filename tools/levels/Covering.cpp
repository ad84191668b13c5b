#include "tools/levels/Covering.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

struct Point {
    float X, Y;
};

// A point of a card, given in parts of its width and height from its middle.
Point On(const Place& card, float across, float up) {
    const float turn = card.Turn * std::numbers::pi_v<float> / 180, c = std::cos(turn), s = std::sin(turn);
    const float x = across * CardWidth * card.Size, y = up * CardHeight * card.Size;
    return {card.X + x * c - y * s, card.Y + x * s + y * c};
}

bool Holds(const Place& card, Point point) {
    const float turn = card.Turn * std::numbers::pi_v<float> / 180, c = std::cos(turn), s = std::sin(turn);
    const float x = point.X - card.X, y = point.Y - card.Y;
    return std::abs(x * c + y * s) < CardWidth / 2 * card.Size && std::abs(y * c - x * s) < CardHeight / 2 * card.Size;
}

template <class Test>
float PartWhere(const Place& card, Test test) {
    constexpr int Steps = 40;
    int found = 0;
    for (int i = 0; i < Steps; i++)
        for (int j = 0; j < Steps; j++) found += test(On(card, (i + 0.5f) / Steps - 0.5f, (j + 0.5f) / Steps - 0.5f));
    return float(found) / (Steps * Steps);
}

}  // namespace

float Hidden(const Place& below, const Place& above) {
    if (std::hypot(below.X - above.X, below.Y - above.Y) > std::hypot(CardWidth, CardHeight) * std::max(below.Size, above.Size))
        return 0;
    return PartWhere(below, [&](Point point) { return Holds(above, point); });
}

std::vector<float> Showing(const Shape& shape) {
    std::vector<float> parts;
    for (size_t i = 0; i < shape.size(); i++)
        parts.push_back(PartWhere(shape[i], [&](Point point) {
            for (size_t j = i + 1; j < shape.size(); j++)
                if (Holds(shape[j], point)) return false;
            return true;
        }));
    return parts;
}

Bounds BoundsOf(const Place& card) {
    Bounds bounds{card.X, card.X, card.Y, card.Y};
    for (float across : {-0.5f, 0.5f})
        for (float up : {-0.5f, 0.5f}) {
            const Point corner = On(card, across, up);
            bounds = {std::min(bounds.Left, corner.X), std::max(bounds.Right, corner.X), std::min(bounds.Bottom, corner.Y),
                      std::max(bounds.Top, corner.Y)};
        }
    return bounds;
}
