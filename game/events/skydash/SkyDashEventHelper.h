#pragma once

#include <optional>

#include "engine/data/NotBuiltYet.h"
#include "game/match/LostItem.h"

// The rules of the sky dash event.
namespace SkyDashEventHelper {

inline bool AreAllMilestonesAchieved() { return NotBuiltYet(); }
// The way to the next pillar, "Tower_icon" with "3/5"
inline std::optional<LostItem> LostOnQuit() {
    NotBuiltYet();
    return {};
}
inline void UpdateUserEventProgress(bool /*hasUserWonLevel*/) { NotBuiltYet(); }

}
