#include "game/events/skydash/SkyDashEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseSkyDash(const Ref<SceneObject>&) { SkyDashEventController::Instance->SkyDashEventPopup_->OnCloseIconClick(); }

}

ENLIST(Ways, {"SkyDash", WhenShown, CloseSkyDash});
