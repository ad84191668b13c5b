// A recovered reward is the first thing that the home screen shows.
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"

static void Recover() { W2ERecoveryManager::ExecuteRecovery(); }

ENLIST(PopupCatalogue, {PopupName::W2E_RECOVERY, W2ERecoveryManager::HasValidPendingRecovery, Recover});
ENLIST(DashboardAutoOpen::TurnGoesOn, W2ERecoveryManager::IsShowingReward);
