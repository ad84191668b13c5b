#include "game/events/jigsaw/JigsawEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseJigsaw(const Ref<SceneObject>&) {
    JigsawEventController::Instance->jigsawEventPopup->stateMachine->OnBackButtonPressed();
}

}

ENLIST(Ways, {"Jigsaw", WhenShown, CloseJigsaw});
