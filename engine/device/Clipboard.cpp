/*
 * Notes each copied text before handing it to SDL's clipboard, so LastCopied answers even without
 * a window or after SDL fails.
 */
#include "engine/device/Clipboard.h"

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_error.h>

#include "engine/data/Log.h"
#include "engine/draw/Screen.h"

static std::string lastCopied;

void Clipboard::Copy(const std::string& text) {
    lastCopied = text;
    if (Screen::HasWindow() && SDL_SetClipboardText(text.c_str()) != 0) Log::Warn("Nothing can be copied: {}", SDL_GetError());
}

const std::string& Clipboard::LastCopied() { return lastCopied; }
