#include "game/foundation/constants/Screens.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/store/DynamicVozudOfferManager.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreUI.h"

// How these screens close when the player goes back.

using namespace Closing;
namespace Tags = Constants::Tags;

namespace {

void CloseStore(const Ref<SceneObject>&) {
    StoreUI::Instance->CloseStore(true);
    CloseSound();
    StackManager& stack = *StackManager::Instance;
    if (!stack.SpecialPause) return;
    stack.SpecialPause = false;
    stack.SpecialPauseAction.Add([] { Call<&StoreUI::OnPurchaseButtonClick>(); });
}

// The store sees by itself that it has gone.
void CloseStoreInitFailed(const Ref<SceneObject>& popup) {
    ClickAndCloseSound();
    Extends::ClosePopup(popup);
}

template <class Manager>
void CloseOffer(const Ref<SceneObject>&) {
    if (Manager::Instance) Manager::Instance->CloseOfferPopup();
}

}

void StackManager::CloseStoreLocalPurchase(Ref<SceneObject> localPurchase) {
    if (!localPurchase->IsActiveInScene()) return;
    ClickAndCloseSound();
    StoreUI::Instance->ResetCurrentBooster();
    Extends::ClosePopup(localPurchase);
}

ENLIST(Ways, {Tags::LIFETIME_NO_ADS, WhenShown, By<&NoAdsToggle::CloseLifetimePopup>});
ENLIST(Ways, {Tags::STARTER_PACK, WhenShown, CloseOffer<StarterPackManager>});
ENLIST(Ways, {"Store", Always, CloseStore});
ENLIST(Ways, {Tags::STORE_INIT_FAILED, Always, CloseStoreInitFailed});
ENLIST(Ways, {"StoreLocalState", WhenShown, By<&StoreUI::OnLocalCloseClicked>});
ENLIST(Ways, {"StoreState", Always, By<&StoreUI::OnCloseStoreStateClicked>});
ENLIST(Ways, {Tags::TIMED_NO_ADS_OFFER, WhenShown, CloseOffer<NoAdsOfferManager>});
ENLIST(Ways, {"TimedVozudOffer", WhenShown, CloseOffer<DynamicVozudOfferManager>});
