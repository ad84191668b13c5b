#include "game/events/topbar/TopBarEvent.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseTopBarEvent(const Ref<SceneObject>&) {
    Click();
    Call<&TopBarEvent::OnSBPopupCloseButtonClick>();
}

void CloseTopBarNews(const Ref<SceneObject>&) {
    Click();
    Call<&TopBarEvent::CloseMOTDPopup, nullptr>();
}

}

ENLIST(Ways, {"ZuziruzUzazu", WhenShown, CloseTopBarEvent});
ENLIST(Ways, {"ZuziruzUzazuMOTD", WhenShown, CloseTopBarNews});
