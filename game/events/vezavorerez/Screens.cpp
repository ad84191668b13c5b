#include "game/foundation/constants/Screens.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

ENLIST(Ways, {Constants::Tags::VEZAV_OREREZ, WhenShown, By<&VezavOrerezEventController::OnLeaderboardPopupCloseClick>});
