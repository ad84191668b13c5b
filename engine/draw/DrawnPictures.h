#pragma once

#include <filesystem>
#include <string>

struct Bitmap;

// Large drawings are kept on the disk as pixels, since reading them takes a fraction of drawing them. Any thread may ask.
namespace DrawnPictures {

// Without a folder nothing is kept. What was used longest ago goes when they have become too many.
void KeepIn(std::filesystem::path folder);

// `svg` names its size in pixels. Throws what Bitmap::DrawSvg throws.
Bitmap Draw(const std::string& svg, int width, int height);

}
