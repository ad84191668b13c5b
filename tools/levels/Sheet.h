#pragma once

#include <string>
#include <vector>

// All levels side by side as an SVG picture, with the numbers of their slots: covered cards are dark, special ones named.
std::string Sheet(const std::vector<int>& numbers);
