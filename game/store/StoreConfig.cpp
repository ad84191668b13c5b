#include "game/store/StoreConfig.h"
#include "game/foundation/Enlist.h"
#include "game/screens/StackManager.h"

ENLIST(StackManager::BackKeyHolds, [] { return StoreConfig::Instance && StoreConfig::Instance->IsProcessingPurchaseInUI; });
