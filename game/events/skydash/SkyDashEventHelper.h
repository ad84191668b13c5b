#pragma once

#include <optional>

#include "engine/data/Shared.h"
#include "game/match/LostItem.h"

struct SkyDashEvent;
struct SkyDashEventUserProgress;

// What a level needs to know of the sky dash that runs.
namespace SkyDashEventHelper {

Shared<SkyDashEvent> RunningEvent();
// Without an event, what the player's record holds; may be absent.
Shared<SkyDashEventUserProgress> GetUserSkyDashEventProgress(const Shared<SkyDashEvent>& event);

bool AreAllMilestonesAchieved();
bool AreWheelsAtStake();
std::optional<LostItem> LostOnQuit();  // the way to the next pillar: "3/5"
// A loss takes away the wheels of the milestone that isn't full yet.
void UpdateUserEventProgress(bool hasUserWonLevel);

}
