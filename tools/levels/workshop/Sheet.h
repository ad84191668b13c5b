#pragma once

#include <string>
#include <vector>

#include "tools/levels/Shipped.h"

// All levels side by side as an SVG picture, with the numbers of their slots: covered cards are dark, special ones named.
std::string Sheet(const std::vector<int>& numbers, const Fits& fits, Level (*levelAt)(int, const Fits&) = LevelAt);
