#pragma once

#include <string_view>

// Keeps rude words out of what others will read. Its list is content/outside/profanity.txt.
namespace ProfanityFilter {

// Also in capitals, spelled out with blanks, or with digits for letters.
bool ContainsProfanity(std::string_view text);

}
