#include "game/foundation/constants/Screens.h"
#include "game/events/monthlypass/Popups.h"
#include "game/hud/GameUIManager.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back: each as by its own button. Those that hand something over stay.

using namespace Closing;
using Controller = MonthlyPassEventController;

ENLIST(Ways, {Constants::Tags::MONTHLY_PASS, WhenShown, By<&Controller::GoBackFromEventPopup>});
ENLIST(Ways, {"MonthlyPassStart", WhenShown, By<&Controller::OnMonthlyPassStartPopupCloseIconClick>});
ENLIST(Ways, {"MonthlyPassVIP", WhenShown, By<&Controller::OnMonthlyPassVIPPopupCloseIconClick>});
ENLIST(Ways, {"MonthlyPassVIPInLevel", WhenShown, By<&GameUIManager::CloseMonthlyPassVIPPassPopup>});
ENLIST(Ways, {"MonthlyPassBonusBank", WhenShown, By<&Controller::CloseBonusBankPopup>});
ENLIST(Ways, {"MonthlyPassXL", WhenShown, [](const Ref<SceneObject>& screen) { screen->Get<MonthlyPassXLPopup>()->OnClose(); }});
ENLIST(Ways, {"MonthlyPassEnd", WhenShown,
              [](const Ref<SceneObject>& screen) { screen->Get<MonthlyPassEndPopupMapper>()->OnAnswer(); }});
