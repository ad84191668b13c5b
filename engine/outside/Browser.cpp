#include "engine/outside/Browser.h"

#include <SDL2/SDL_error.h>
#include <SDL2/SDL_misc.h>

#include "engine/data/Log.h"
#include "engine/draw/Screen.h"

namespace Browser {

static std::string lastOpened;

void Open(const std::string& address) {
    lastOpened = address;
    if (Screen::HasWindow() && SDL_OpenURL(address.c_str()) != 0) Log::Warn("{} can't be opened: {}", address, SDL_GetError());
}

const std::string& LastOpened() { return lastOpened; }

}
