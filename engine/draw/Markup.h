#pragma once

#include <string>
#include <string_view>

namespace Markup {

// For words that somebody else wrote, such as a player's name: a text shows them letter by letter on one line, whatever tags they
// hold. It writes the tag <lt>, which stands for an opening angle bracket.
std::string Escape(std::string_view words);

}
