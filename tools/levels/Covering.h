#pragma once

#include "tools/levels/Shapes.h"

// The part of a card that another one on top of it hides: 0 none, 1 all.
float Hidden(const Place& below, const Place& above);

// The part of each card that nothing hides.
std::vector<float> Showing(const Shape& shape);

struct Bounds {
    float Left, Right, Bottom, Top;
};
Bounds BoundsOf(const Place& card);
