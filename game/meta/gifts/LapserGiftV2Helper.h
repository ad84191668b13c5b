#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/dashboard/autoopen/PopupName.h"

// Leads a player who was away for long back into the game.
namespace LapserGiftV2Helper {

inline bool WasLapserV2Session = false;  // the welcome of this run is over
inline void GrantSilentRewardsIfEligible() { NotBuiltYet(); }
inline bool IsInLapsePeriod() { return NotBuiltYet(); }
inline void SubscribeToLevelEndTrigger() { NotBuiltYet(); }
inline bool ShouldSuppressPopup(PopupName /*popup*/) { return NotBuiltYet(); }

}
