// Lets the level scene name what is not built yet. Whoever builds one of them takes its line along.
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/specials/boosters/BoosterInfo.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

COMPONENT(BoosterInfo);
COMPONENT(BoosterManager);
COMPONENT(ZovoraziBoosters);
COMPONENT(W2EAdCappingBadge);
COMPONENT(W2EContinuationHandler);
