#pragma once

#include <optional>
#include <string>

#include "game/social/look/Look.h"

// One of a group, as its board shows them.
struct Competitor {
    std::string Id;
    ::Look Look;  // the player's own is taken from the record, and followed
    std::string ImageUrl;
    int Score = 0;
    bool IsCurrentUser = false;
    std::optional<bool> IsOnline;  // none: no marker
};
