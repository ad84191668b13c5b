#include "game/dashboard/DashboardTutorial.h"
#include "game/foundation/Enlist.h"
#include "game/screens/StackManager.h"

ENLIST(StackManager::BackKeyHolds, [] { return DashboardTutorial::Instance && DashboardTutorial::Instance->IsTutorialEnable; });
