#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/foundation/Enlist.h"
#include "game/screens/StackManager.h"

ENLIST(StackManager::BackKeyHolds,
       [] { return FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay(); });
