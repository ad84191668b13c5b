#pragma once

#include "engine/data/NotBuiltYet.h"

// Pictures of downloaded content that screens share.
namespace SpriteCache {

inline void ReleaseAll() { NotBuiltYet(); }

}
