#pragma once
#include <string>

class Json;

namespace Backend {

// A document of the game's own data, by its path under content/. Throws when it is missing or can't be read.
Json ReadContent(const std::string& path);

// The game's save cipher, which also covers the answers to a login.
std::string Enciphered(const std::string& text);

}
