#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Color.h"

// A picture in memory. Each pixel is red, green, blue, opacity in four bytes, the colours already multiplied by the opacity, so
// that pictures can be scaled, faded and made to glow without dark fringes.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;  // rows from the top

    Bitmap() = default;
    Bitmap(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    bool IsEmpty() const { return pixels.empty(); }
    uint32_t& At(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t At(int x, int y) const { return pixels[size_t(y) * width + x]; }

    // Pictures that can't be read throw std::runtime_error with the reason.
    static Bitmap Read(std::span<const std::byte> file);                            // PNG, JPEG and others at their own size
    static Bitmap DrawSvg(std::span<const std::byte> file, int width, int height);  // an SVG, stretched to the size asked for
    // Of a PNG or JPEG, by its head alone: a small file may hold a huge picture. 0 for anything else.
    static int64_t PixelsIn(std::span<const std::byte> file);

    Bitmap Shrunk(int toWidth, int toHeight) const;  // each new pixel is the average of those it covers
    std::string ToPng() const;
    void WritePng(const std::filesystem::path& path) const;
};

// A colour as pixels and corners hold it. A glowing one adds its light to what is below.
uint32_t Packed(const Color& color, bool glows = false);
