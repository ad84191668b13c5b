#pragma once

#include <functional>

#include "engine/data/List.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/W2ERecoveryRecord.h"

// Sees to it that a player gets the reward of an ad during which the system ended the game. A record of the reward stands in the
// player's own for as long as the ad plays; one that the next start finds there is paid, if W2ERecoveryValidator agrees.
namespace W2ERecoveryManager {

void InitializeWithDependencies();  // before that, nothing is recorded or recovered

// ---- Around an ad ----
void CreateRecord(AdPlacement placement, const List<W2ERecoveryRewardItem>& rewards);
void ClearRecord();

// ---- After a start ----
// `onComplete` is called when the player has seen the reward or there is none, unless its own screen has taken over.
bool HasValidPendingRecovery();  // for the home screen
void ExecuteRecovery(std::function<void()> onComplete = nullptr);
bool HasValidPlusThreeRecovery();  // for the level that was resumed
void ExecutePlusThreeRecovery(std::function<void()> onComplete);
bool IsShowingReward();

}
