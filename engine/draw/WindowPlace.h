#pragma once

#include <filesystem>

#include "engine/data/Fields.h"
#include "engine/draw/Geometry.h"

// How the player left the game's window; its next one opens the same way.
struct WindowPlace {
    int width = 0, height = 0;  // without a title bar; none before there was a window
    bool isMaximized = false, isFullScreen = false;

    static WindowPlace Read(const std::filesystem::path& file);  // a new one when there is none, or an unreadable one
    void Write(const std::filesystem::path& file) const;

    // Where the window with its title bar stands in the room that the display has for it: in the middle, as large as it was, or
    // in the same shape as large as it can be. The size is without the title bar.
    Rect In(const Rect& room) const;

    FIELDS(width, height, isMaximized, isFullScreen);
};
