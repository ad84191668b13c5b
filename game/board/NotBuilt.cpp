// Lets the level scene name what is not built yet. Whoever builds one of them takes its line along.
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(FirstTimeUserInterface);
COMPONENT(UndoManager);
COMPONENT(ZovoraziPlusCards);
COMPONENT(ZovoraziWildCard);
COMPONENT(W2EAdCappingBadge);
COMPONENT(W2EContinuationHandler);
