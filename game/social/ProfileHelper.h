#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"

// Pictures of players.
namespace ProfileHelper {

inline std::string GetAvatarSprite(const std::string& /*avatarId*/) { return NotBuiltYet(); }

}
