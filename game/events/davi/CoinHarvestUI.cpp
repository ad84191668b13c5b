#include "game/events/davi/CoinHarvestUI.h"

#include "game/dashboard/DashboardTutorial.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviLevels.h"
#include "game/screens/Popups.h"

COMPONENT(CoinHarvestUI);

using namespace Davi;

bool CoinHarvestUI::IsDogFeedSystemEnabled() { return IsSet(UNLOCKED_HARVEST); }

void CoinHarvestUI::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

void CoinHarvestUI::OnStart() {
    kennelRevealLevelIndex = DaviLevels::KennelReveal();
    StartCrate();
    StartHarvest();
}

Task<> CoinHarvestUI::CloseAndDestroy(Ref<SceneObject> popup) {
    co_await Extends::ClosePopup(popup);
    SceneObject::Destroy(popup);
}

// A popup can't be shown: the home screen is the player's again, and the next visit tries anew.
void CoinHarvestUI::GiveUp() {
    DaviBackGround->SetActive(false);
    DashboardTutorial::Instance->onCheckKennelArrivalEventFinish();
    isRevealing_.reset();
}
