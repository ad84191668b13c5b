#pragma once

#include "engine/data/List.h"
#include "game/dashboard/autoopen/PopupName.h"
#include "game/experiments/LapserGiftRewards.h"

struct LapserGiftV2VariableValue;

// Leads a player who was away for long back into the game: a gift, what their events still owe them without a show, and a few
// levels with fewer popups. The splash screen finds out who is such a player.
namespace LapserGiftV2Helper {

List<LapserGiftRewards> GetLapserRewards();
bool HasClaimedLapserRewardRecently(int days);

// ---- What the events owe: LapserGiftV2Helper.Events.cpp ----
inline bool WasLapserV2Session = false;  // it was granted in this run
void GrantSilentRewardsIfEligible();

// ---- The quiet levels ----
bool IsInLapsePeriod();
void SubscribeToLevelEndTrigger();
void UnsubscribeFromLevelEndTrigger();
void IncrementLevelsPlayed();
bool ShouldSuppressPopup(PopupName popup);
int GetDelayForPopup(PopupName popup, const LapserGiftV2VariableValue& value);  // in levels

}
