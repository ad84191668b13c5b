#pragma once

#include <string>
#include <string_view>
#include <vector>

// Arabic and Hebrew, as players write their names: read from right to left, and Arabic letters join. No text of the game's own
// needs it.
namespace RightToLeft {

bool IsIn(std::string_view text);
// The same text, each Arabic letter in the shape that it has between its neighbours.
std::string Joined(std::string_view text);
// Which character of a line stands first from the left, which second, and so on. A picture counts as the character 0.
std::vector<size_t> Order(std::u32string_view line);

}
