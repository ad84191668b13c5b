#include "game/content/SpriteCache.h"

#include <unordered_map>

#include "engine/content/Content.h"
#include "engine/draw/Sprites.h"

// With the version of the content in which each was found: a sprite may leave with its bundle.
static std::unordered_map<std::string, int> found;

std::string SpriteCache::Load(const std::string& path) {
    const int version = Content::Version("sprites");
    if (const auto known = found.find(path); known != found.end() && known->second == version) return path;
    found.erase(path);
    if (path.empty() || !Sprites::Exists(path)) return "";
    found[path] = version;
    return path;
}

void SpriteCache::ReleaseAll() { found.clear(); }

int SpriteCache::Count() { return static_cast<int>(found.size()); }
