#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Event.h"

// All that the game says, in every language: content/strings/<language>.json has tables of keys and texts, and "btn/btn_play" is
// one of them. What a language lacks is said in English.
namespace Strings {

// The text in the language that is chosen; the key itself when nobody wrote a text for it, which is reported once.
const std::string& Find(std::string_view key);
bool Has(std::string_view key);
bool HasTable(std::string_view name);  // "btn"

// What one language has, without the English in its gaps
using Table = std::map<std::string, std::string, std::less<>>;
const Table& TableOf(std::string_view language);

const std::string& Language();  // "en"
void SetLanguage(std::string_view language);
std::vector<std::string> Languages();  // those with a table, sorted

// Whoever shows a text asks for it again.
extern Event<> Changed;

}
