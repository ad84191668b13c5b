#pragma once

#include <string>

// Sprites by their path, for screens whose icons depend on data and may not exist.
namespace SpriteCache {

// The sprite, for an Image; empty when there is none at this path
std::string Load(const std::string& path);
void ReleaseAll();
int Count();

}
