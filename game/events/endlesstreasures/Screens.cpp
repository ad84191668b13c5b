#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

ENLIST(Ways, {"EndlessTreasures", WhenShown, By<&EndlessTreasuresEventController::OnCloseButtonClick>});
