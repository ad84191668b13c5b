#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/hud/GameUIManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreInitFailPopupLoader.h"
#include "game/store/StoreUI.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseStore(const Ref<SceneObject>&) {
    StoreUI::Instance->CloseStore(true);
    CloseSound();
    StackManager& stack = *StackManager::Instance;
    if (!stack.SpecialPause) return;
    stack.SpecialPause = false;
    stack.SpecialPauseAction.Add([] { Call<&StoreUI::OnPurchaseButtonClick>(); });
}

void CloseStoreInitFailed(const Ref<SceneObject>&) {
    ClickAndCloseSound();
    if (DashboardUI::Instance) {
        const Ref<SceneObject> popup = DashboardUI::Instance->StoreInitFailPopup;
        const bool isAlone = StackManager::Instance->Stacks.size() == 1;
        Extends::ClosePopup(
            popup, false,
            isAlone ? DashboardAutoOpen::GoOnIfCurrent(
                          {PopupName::TIMED_NO_ADS_OFFER, PopupName::TIMED_DYNAMIC_VOZUD_OFFER, PopupName::STARTER_PACK})
                    : nullptr);
        Pop(popup);
    } else if (GameUIManager::Instance && GameUIManager::Instance->StoreInitFailPopup) {
        const Ref<SceneObject> popup = GameUIManager::Instance->StoreInitFailPopup;
        Extends::ClosePopup(popup, false, [] {
            StoreUI::Instance->OnStoreClosedEvent();
            StoreUI::Instance->OnStoreClosedEvent.Clear();
            StoreInitFailPopupLoader::Destroy();
        });
        Pop(popup);
    }
}

void CloseBoosterStore(const Ref<SceneObject>& screen) { StackManager::Instance->CloseStoreLocalPurchase(screen); }

// What the player paid for is never closed away before it is granted.
void CloseStoreState(const Ref<SceneObject>&) {
    const Shared<ServerDataConfig::ServerData> data = ServerDataConfig::Data();
    if (data->InAppPurchaseData->IsPurchaseCompletedButNotAdded || data->InAppPurchaseData->IsRewardDisplayedButNotAdded ||
        data->SpinData->IsSpinPurchaseButNotAdded)
        return;
    ClickAndCloseSound();
    StoreUI::Instance->OnCloseStoreState([] { Pop(StoreUI::Instance->StoreState); });
}

}

void StackManager::CloseStoreLocalPurchase(Ref<SceneObject> localPurchase) {
    if (!localPurchase->IsActiveInScene()) return;
    ClickAndCloseSound();
    StoreUI::Instance->ResetCurrentBooster();
    Extends::CloseStacks(localPurchase);
}

ENLIST(Ways, {"LifetimeNoAds", WhenShown, By<&NoAdsToggle::CloseLifetimePopup>});
ENLIST(Ways, {"StarterPack", WhenShown, By<&StarterPackManager::CloseOfferPopup>});
ENLIST(Ways, {"Store", Always, CloseStore});
ENLIST(Ways, {"StoreInitFailed", Always, CloseStoreInitFailed});
ENLIST(Ways, {"StoreLocalState", WhenShown, CloseBoosterStore});
ENLIST(Ways, {"StoreState", Always, CloseStoreState});
ENLIST(Ways, {"TimedNoAdsOffer", WhenShown, By<&NoAdsOfferManager::CloseOfferPopup>});
