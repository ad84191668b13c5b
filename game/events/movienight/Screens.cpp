#include "game/events/movienight/MovieNightEventController.h"
#include "game/screens/Closing.h"

using namespace Closing;

ENLIST(Ways, {"MovieNight", WhenShown, By<&MovieNightEventController::OnCloseButtonClick>});
ENLIST(Ways, {"MovieNightEventEnded", WhenShown, By<&MovieNightEventController::OnCloseMovienNightEventEndedPopup>});
