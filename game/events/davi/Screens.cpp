#include "game/foundation/constants/Screens.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseDogLost(const Ref<SceneObject>&) { CoinHarvestUI::Instance->Run(CoinHarvestUI::Instance->OnDaviLostOkButtonClick()); }

}

ENLIST(Ways, {Constants::Tags::DAVI_HOW_TO_PLAY, WhenShown, By<&CoinHarvestUI::CloseDaviHowToPlay>});
ENLIST(Ways, {"DaviCrate", WhenShown, By<&CoinHarvestUI::onCratePopupClick>});
ENLIST(Ways, {"DaviLost", WhenShown, CloseDogLost});
ENLIST(Ways, {"HarvestEventScreen", Always, By<&CoinHarvestUI::CloseActivityPopup>});
