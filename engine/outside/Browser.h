#pragma once

#include <string>

#include "engine/time/Running.h"

// Pages that are shown outside the game: terms, help, the app's page in the store, a letter to the makers ("mailto:").
namespace Browser {

// Whether the game's addresses exist. Where they don't, a window of the game's own says what would have opened.
inline bool HasPages = true;

// What it returns can be awaited: it ends when that window is closed, and at once for a real page.
Running Open(const std::string& address);
const std::string& LastOpened();  // empty until something was

}
