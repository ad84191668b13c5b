// Lets the level scene name what is not built yet. Whoever builds one of them takes its line along.
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EContinuationHandler.h"

COMPONENT(W2EAdCappingBadge);
COMPONENT(W2EContinuationHandler);
