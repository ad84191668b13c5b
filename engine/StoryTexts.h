#pragma once

#include <string>
#include <string_view>
#include <vector>

// Stories name texts in English, and are played in every language.
namespace StoryTexts {

// All that these words may have become in the player's language, themselves first: "Level 3", "Station 2" and "Kingdom Post
// Completed!" are put together as the game does it. Without tags.
const std::vector<std::string>& For(std::string_view english);

// The same for a part of a text: what a text that has it in English surely has in the player's language.
std::vector<std::string> Around(std::string_view english);

}
