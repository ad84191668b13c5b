#pragma once

#include <filesystem>
#include <functional>
#include <string>

struct Bitmap;

// Large drawings are kept on the disk as pixels, since reading them takes a fraction of drawing them. Any thread may ask.
namespace DrawnPictures {

// Without a folder nothing is kept. What was used longest ago goes when they have become too many.
void KeepIn(std::filesystem::path folder);

// What was drawn once from this text, which names its size in pixels. The first time `draw` does it, and may throw.
Bitmap Find(const std::string& svg, int width, int height, const std::function<Bitmap()>& draw);

}
