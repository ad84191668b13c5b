#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

ENLIST(Ways, {"VezavOrerez", WhenShown, By<&VezavOrerezEventController::OnLeaderboardPopupCloseClick>});
