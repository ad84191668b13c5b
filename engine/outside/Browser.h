#pragma once

#include <string>

// Pages that are shown outside the game: terms, help, the app's page in the store.
namespace Browser {

void Open(const std::string& address);
const std::string& LastOpened();  // empty until something was; without a window, pages are only noted here

}
