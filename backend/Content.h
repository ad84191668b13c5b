#pragma once
#include <string>

class Json;

namespace Backend {

// Both throw when it is missing or can't be read. The second is for the game's own data, by its path under content/.
Json ReadDocument(const std::string& path);
Json ReadContent(const std::string& path);

// One of content/settings.json, which the game and its services share.
std::string Setting(const char* name);

// The game's save cipher, which also covers the answers to a login.
std::string Enciphered(const std::string& text);

}
