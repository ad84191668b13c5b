#pragma once

#include <SDL_ttf.h>

// A font, opened when a text first needs it: some are large. Only one thread uses it.
class FontFile {
public:
    explicit FontFile(const char* path) : path(path) {}
    FontFile(const FontFile&) = delete;
    ~FontFile();

    // Nothing when it can't be opened. A font of pictures has only the size 0.
    TTF_Font* At(int size, int rim = 0);

private:
    const char* path;
    TTF_Font* font = nullptr;
    bool opened = false;
    int currentSize = 0, currentRim = 0;
};
