#include "engine/draw/Picture.h"

#include <fmt/format.h>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"

// Names are never forgotten by Sprites; those of addresses come round again.
Picture::Picture(Bitmap pixels)
    : Sprite(fmt::format("picture at {}", fmt::ptr(this))), Width(pixels.width), Height(pixels.height) {
    Sprites::Add(Sprite, std::move(pixels));
}

Picture::~Picture() { Sprites::Unload(Sprite); }
