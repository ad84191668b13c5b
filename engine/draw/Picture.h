#pragma once

#include <cstddef>
#include <string>

struct Bitmap;

// Pixels that came from outside, as a sprite for as long as this lives. Whoever shows it keeps it, as a Shared<Picture>.
class Picture {
public:
    explicit Picture(Bitmap pixels);
    ~Picture();
    Picture(const Picture&) = delete;

    const std::string Sprite;
    const int Width, Height;
};
