#pragma once

#include <string_view>

// A text on the screen that doesn't fit its box even at its smallest size is a problem, reported once. It is mended with fewer
// words, a larger box, or a lower `smallest`.
namespace TextFit {

inline constexpr std::string_view Tag = "Text doesn't fit";

void Watch();  // from now on
void Pass(double seconds);

}
