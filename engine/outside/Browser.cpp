/*
 * Passes an address to the system through SDL or, where HasPages is false, names its place in a
 * Question window. Open notes the address before it does either, so LastOpened also tells of one
 * that couldn't be opened.
 */
#include "engine/outside/Browser.h"

#include <SDL2/SDL_error.h>
#include <SDL2/SDL_misc.h>
#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/draw/Screen.h"
#include "engine/outside/Question.h"

namespace Browser {

static std::string lastOpened;

// The site of a page, or whoever gets the letter
static std::string Place(const std::string& address) {
    const size_t scheme = address.find(':');
    // Without a colon the place starts at 0; with nothing but colons and slashes after it, the
    // whole address is given back.
    const size_t start = scheme == std::string::npos ? 0 : address.find_first_not_of(":/", scheme);
    return start == std::string::npos ? address : address.substr(start, address.find_first_of("/?", start) - start);
}

// Takes the address by value, because the coroutine may outlast the caller's string.
static Task<> ShowStandIn(std::string address) {
    const bool isLetter = address.starts_with("mailto:");
    const std::string words = isLetter ? "Here your mail program would write to {}. That address is only make-believe."
                                       : "Here your browser would open {}. That page is only make-believe.";
    co_await Question::Ask(isLetter ? "E-mail" : "Web page", fmt::format(fmt::runtime(words), Place(address)), {"Close"},
                           isLetter ? "outside/Letter" : "outside/Page");
}

Running Open(const std::string& address) {
    lastOpened = address;
    if (!HasPages) return Start(ShowStandIn(address));
    // Without a window only lastOpened changes, and SDL isn't called.
    if (Screen::HasWindow() && SDL_OpenURL(address.c_str()) != 0) Log::Warn("{} can't be opened: {}", address, SDL_GetError());
    return {};
}

const std::string& LastOpened() { return lastOpened; }

}
