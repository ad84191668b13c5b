#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/DaviActivityPopup.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseDogHowToPlay(const Ref<SceneObject>&) { CoinHarvestUI::Instance->daviActivityPopup->CloseDaviHowToPlay(); }

}

ENLIST(Ways, {"DaviHowToPlay", WhenShown, CloseDogHowToPlay});
ENLIST(Ways, {"DaviCrate", WhenShown, By<&CoinHarvestUI::onCratePopupClick>});
ENLIST(Ways, {"DaviLost", WhenShown, By<&CoinHarvestUI::OnDaviLostOkButtonClick>});
ENLIST(Ways, {"HarvestEventScreen", Always, By<&CoinHarvestUI::CloseActivityPopup>});
