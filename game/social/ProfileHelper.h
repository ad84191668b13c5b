#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"

// Pictures of players.
namespace ProfileHelper {

inline std::string GetAvatarSprite(const std::string& /*avatarId*/) { return NotBuiltYet(); }
inline std::string GetFrameSprite(const std::string& /*frameId*/) { return NotBuiltYet(); }
inline std::string GetBadgeSprite(const std::string& /*badgeId*/) { return NotBuiltYet(); }

}
