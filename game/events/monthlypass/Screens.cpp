#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseMonthlyPass(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::CloseStacks(
        screen, DashboardAutoOpen::GoOnIfCurrent({PopupName::MONTHLY_PASS_STARTED, PopupName::MONTHLY_PASS_PROGRESSION}));
}

}

ENLIST(Ways, {"MonthlyPass", WhenShown, CloseMonthlyPass});
