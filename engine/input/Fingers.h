#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Geometry.h"

// All fingers on a touch screen, for gestures that take more than one. The first of them is also the pointer that taps and drags.
namespace Fingers {

struct Touch {
    std::int64_t id;
    Vector2 at;  // in design units
};

const std::vector<Touch>& Down();  // in the order in which they came

// The window tells these; tests do the same.
void Put(Touch finger);  // it comes down, or moves
void Lift(std::int64_t id);

}
