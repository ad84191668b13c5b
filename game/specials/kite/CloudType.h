#pragma once

#include "engine/data/Enum.h"

// The shapes of clouds: cards across by cards down, or a figure.
ENUM(CloudType, _2x2, _2x3, _2x4, _3x2, _3x3, _4x2, Circle, TriangleDown, TriangleUp, _3x4, _4x3, _4x4)
