#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"

ENLIST(UnbiasedTime::TimersShown,
       [] { return W2EAdCappingManager::Instance && W2EAdCappingManager::Instance->IsFeatureEnabled(); });
