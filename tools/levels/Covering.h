#pragma once

#include "tools/levels/Shapes.h"

// The part of a card that another one on top of it hides: 0 none, 1 all.
float Hidden(const Place& below, const Place& above);

// Cards that touch by less than this part lie side by side.
constexpr float Touch = 0.02f;
inline bool Covers(const Place& above, const Place& below) { return Hidden(below, above) > Touch; }

// The part of each card that nothing hides.
std::vector<float> Showing(const Shape& shape);

struct Bounds {
    float Left, Right, Bottom, Top;

    float Width() const { return Right - Left; }
    float Height() const { return Top - Bottom; }
};
Bounds BoundsOf(const Shape& cards);
