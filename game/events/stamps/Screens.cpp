#include "game/events/stamps/StampCollectionEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

ENLIST(Ways, {"StampCollectionLobby", WhenShown, By<&StampCollectionEventController::CloseStampCollectionLobbyPopup>});
ENLIST(Ways, {"StampPackDetails", WhenShown, By<&StampCollectionEventController::CloseStampPackDetailsPopup>});
