#pragma once

#include <string>

// Pages that are shown outside the game: terms, help, the app's page in the store, a letter to the makers ("mailto:").
namespace Browser {

// Whether the game's addresses exist. Where they don't, a window of the game's own says what would have opened.
inline bool HasPages = true;

void Open(const std::string& address);
const std::string& LastOpened();  // empty until something was

}
