// A recovered reward is the first thing that the home screen shows.
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/screens/InputController.h"

static void Recover() {
    InputController::Instance->EnableInput();  // still locked from the change of scenes; the coins and the wheel need it
    W2ERecoveryManager::ExecuteRecovery(DashboardAutoOpen::GoOn);
}

ENLIST(PopupCatalogue, {PopupName::W2E_RECOVERY, W2ERecoveryManager::HasValidPendingRecovery, Recover});
ENLIST(DashboardAutoOpen::TurnGoesOn, W2ERecoveryManager::IsShowingReward);
