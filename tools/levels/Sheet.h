#pragma once

#include <string>

// All levels side by side as an SVG picture, with the numbers of their slots: covered cards are dark, special ones named.
std::string Sheet(int first, int last);
