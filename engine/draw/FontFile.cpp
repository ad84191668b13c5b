#include "engine/draw/FontFile.h"

#include <mutex>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/data/Log.h"

static std::mutex opening;  // all fonts stand in one register

FontFile::~FontFile() {
    const std::lock_guard lock(opening);
    if (font) TTF_CloseFont(font);
}

TTF_Font* FontFile::At(int size, int rim) {
    if (!std::exchange(opened, true)) {
        const std::lock_guard lock(opening);
        if (!TTF_WasInit() && TTF_Init() != 0) throw std::runtime_error(std::string("No text can be drawn: ") + TTF_GetError());
        font = TTF_OpenFont(path, size);
        if (font) TTF_SetFontHinting(font, TTF_HINTING_NONE);
        if (!font) Log::Error("The font {} can't be opened: {}", path, TTF_GetError());
        currentSize = size;
    }
    if (!font) return nullptr;
    if (currentSize != size) TTF_SetFontSize(font, currentSize = size);
    if (currentRim != rim) TTF_SetFontOutline(font, currentRim = rim);
    return font;
}
