#include "game/store/StoreConfig.h"
#include "engine/content/Strings.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Store.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/spin/SpinWheel.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/DynamicVozudOfferManager.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreUI.h"

// What the player sees when the service has answered, and how each kind of product is handed over.

using namespace Constants::Store::Products;
using LocalizationData::GetLocalizedString;

static constexpr double TickSeconds = 3, NoAdsTickSeconds = 1.5;

// ---- Nothing to hand over ----

Task<> StoreConfig::EndWithoutPurchase(Notice notice) {
    EndPurchase();
    StoreUI& screen = *StoreUI::Instance;
    if (notice == Notice::NoConnection) {
        screen.OnOpenStoreState(GetLocalizedString(Localize::CONNECTION_POPUP_INFO),
                                GetLocalizedString(Localize::CONNECTION_POPUP_HEADER), false);
    } else {
        IsProcessingPurchaseInUI = true;
        co_await RealSeconds(0.25);
        if (const auto& wheel = SpinWheelConfig::Instance; wheel && wheel->IsSpinOn) wheel->OnSpinClosed(false, true);
        if (notice == Notice::Pending) {
            screen.OnOpenStoreState(Strings::Find("purchase/purchase_pending_info"),
                                    Strings::Find("popup/purchase_popup_pending_header"), false);
        } else {
            screen.OnOpenStoreState(GetLocalizedString(Localize::PURCHASE_FAILED_INFO_01),
                                    GetLocalizedString(Localize::PURCHASE_POPUP_FAILED_HEADER), false);
            AudioManager::Instance->Play_GameOverClip();
        }
        IsProcessingPurchaseInUI = false;
    }
    if (FailOfferExperimentHelper::IsFailOfferPurchaseInProgress()) co_await RestoreWantToContinueAfterStoreStateClose();
}

Task<> StoreConfig::RestoreWantToContinueAfterStoreStateClose() try {
    co_await Until([] { return !StoreUI::Instance->StoreState->IsActive(); });
    co_await InputLock::For(0.1);
    if (!FailOfferExperimentHelper::IsFailOfferPurchaseInProgress()) co_return;
    FailOfferExperimentHelper::ClearFailOfferPurchaseInProgress();
    if (PlayOnOffer::Instance) PlayOnOffer::Instance->ShowWantToContinuePopup(false, nullptr);
} catch (...) {
    AnalyticsSDK::LogException("StoreConfig.RestoreWantToContinueAfterStoreStateClose");
}

// ---- Success ----

static void Congratulate() {
    StoreUI::Instance->OnOpenStoreState(
        GetLocalizedString(Localize::PURCHASE_SUCCESS_INFO_01) + "\n" + GetLocalizedString(Localize::PURCHASE_SUCCESS_INFO_02),
        GetLocalizedString(Localize::PURCHASE_POPUP_SUCCESS_HEADER), true);
    AudioManager::Instance->Play_RightTickSignInTastPopUpClip();
}

Task<> StoreConfig::OnPurchaseComplete() {
    StoreUI& screen = *StoreUI::Instance;
    const std::string id = CurrentPurchasingProduct->id;
    IsProcessingPurchaseInUI = true;
    InputLock quiet;
    co_await RealSeconds(0.25);
    if (ProcessConfig::Instance->IsPurchasing) screen.CloseStore(false);
    // A treasure whose turn it no longer is, as when its event was switched off or changed, is a pack like any other.
    const bool isTreasure = IsNextTreasure(id), isForEvent = isTreasure || IsPass(id);
    if (const auto& trail = EndlessTreasuresEventController::Instance; trail && isTreasure) trail->OpenByItself();
    if (isForEvent)
        screen.EnableSuccessTickView();
    else
        screen.AddRewardsToSuccessView(CurrentPurchasingProduct);
    // The processing view stays until the result takes its place: in between, a tap could start something else.
    co_await RealSeconds(0.5);
    quiet.End();
    Congratulate();
    co_await OnSuccessComplete(isForEvent);
}

Task<> StoreConfig::OnSuccessComplete(bool isForEvent) {
    StoreUI& screen = *StoreUI::Instance;
    const std::string id = CurrentPurchasingProduct->id;
    if (IsNoAdsOffer(id)) {
        NoAdsOfferManager::OnPurchaseSuccess();
        if (NoAdsToggle::Instance) NoAdsToggle::Instance->OnPurchaseSuccess();
    }
    co_await RealSeconds(IsNoAdsOffer(id) ? NoAdsTickSeconds : TickSeconds);
    if (isForEvent) co_return co_await HandOverToEvent(id);
    if (IsVozudOffer(id)) DynamicVozudOfferManager::OnPurchaseSuccess();
    if (IsStarterPack(id)) StarterPackManager::OnPurchaseSuccess();
    screen.ShowSuccessRewards();
}

// What can't be handed over now must not keep the other pending packs waiting.
static void SendToTheBack(const std::string& id) {
    std::ranges::stable_partition(ServerDataConfig::Player().PendingPurchasePack,
                                  [&](const Shared<StorePack>& pack) { return !pack || pack->id != id; });
}

// The event takes the pack out of the pending ones in the save that grants it. One that can't leaves it for a later visit.
Task<> StoreConfig::HandOverToEvent(std::string id) {
    StoreUI& screen = *StoreUI::Instance;
    InputLock quiet;
    const Running closing = screen.OnCloseStoreState();
    try {
        const auto& events = EventManager::Instance;
        if (events && id == MonthlyPassID) events->OnSuccessfullMonthlyPassPurchase();
        if (events && id == XLMonthlyPassID) events->OnSuccessfulXLlMonthlyPassPurchase();
        if (const auto trail = EndlessTreasuresEventController::Instance; trail && IsTreasure(id))
            co_await trail->ClaimBoughtPack([this] { RemovePendingPurchaseFromUserData(); });
    } catch (...) {
        AnalyticsSDK::LogException("StoreConfig.OnSuccessComplete", id);
    }
    SendToTheBack(id);
    co_await closing;
    quiet.End();
    screen.RunStoreEvents();
    screen.RunStoreClosedEvent();
    EndPurchase();
    screen.ReturnToLostLevel();
}

// ---- Endless treasures ----

bool StoreConfig::IsInvalidTreasureTrailPurchase(const std::string& productID) {
    const char* step = "c1";
    try {
        if (!IsTreasure(productID)) return false;
        step = "c2";
        return !IsNextTreasure(productID);
    } catch (...) {
        PurchaseEvents::LogTrouble("StoreConfig.IsInvalidTreasureTrailPurchase", "Exception", MessageOf(), step,
                                   AnalyticsSDK::NowText());
        return false;
    }
}

// ---- The premium spin ----

// The wheel keeps the prize of one spin at a time, from the save in which it is drawn until it is paid.
static bool CanDrawSpin() { return SpinWheel::Instance && !ServerDataConfig::Data()->SpinData->IsSpinPurchaseButNotAdded; }

Task<> StoreConfig::OnSpinPurchaseComplete() {
    if (!CanDrawSpin()) co_return co_await EndWithoutPurchase(Notice::Pending);
    StoreUI& screen = *StoreUI::Instance;
    IsProcessingPurchaseInUI = true;
    OneSave::Of([this] {
        RemovePendingPurchaseFromUserData();
        SpinWheel::Instance->PremiumRandomRewardGenerator();
    });
    screen.ShowProcessingView(false);
    if (SpinWheelUI::Instance) SpinWheelUI::Instance->HideLazyPopup();
    co_await InputLock::For(0.25);
    screen.EnableSuccessTickView();
    Congratulate();
    co_await RealSeconds(TickSeconds);
    co_await screen.OnCloseStoreState();
    EndPurchase();
    if (SpinWheelUI::Instance) SpinWheelUI::Instance->ShowLazyPopup();
    if (SpinWheel::Instance) SpinWheel::Instance->OnPremiumSpinStart();
}

// ---- What was paid while nobody waited for it ----

static bool IsPurchaseWaiting() {
    const Shared<StorePack> pack = StoreConfig::Instance ? StoreConfig::GetPendingPurchaseFromUserData() : nullptr;
    return pack && !DashboardAutoOpen::IsTrigger({TriggerName::FOREGROUND});
}

ENLIST(PopupCatalogue,
       {PopupName::PROCESS_PURCHASE, IsPurchaseWaiting, [] { StoreConfig::Instance->ShowPurchaseOnDashboardStart(); }});

void StoreConfig::ShowPurchaseOnDashboardStart() {
    const Shared<StorePack> pack = GetPendingPurchaseFromUserData();
    if (!pack || CurrentPurchasingProduct) return;
    CurrentPurchasingProduct = pack;
    PurchaseTriggerSource = ::PurchaseTriggerSource::AutoOpen;
    Run(pack->id == PremiumSpinWheelID ? SpinAtHome() : OnPurchaseComplete());
}

Task<> StoreConfig::SpinAtHome() {
    // The wheel doesn't open in a busy game.
    const auto isFree = [] { return !ProcessConfig::IsBusy(); };
    if (!isFree()) co_await Within(3, Until(isFree));
    if (CanDrawSpin()) {
        SpinWheelConfig::Instance->OnSpinButtonClick(false);
        co_await Within(3, Until(isFree));
    }
    if (CanDrawSpin() && SpinWheelConfig::Instance->IsSpinOn) co_await OnSpinPurchaseComplete();
    SendToTheBack(PremiumSpinWheelID);
    EndPurchase();
}

void StoreConfig::RestorePurchase() {
    const ServerDataConfig::InAppPurchasingData& saved = *ServerDataConfig::Data()->InAppPurchaseData;
    if (!saved.IsPurchaseCompletedButNotAdded && !saved.IsRewardDisplayedButNotAdded) return;
    // A copy: the grant empties the record's list.
    RewardController::AddRewards(saved.IsRewardDisplayedButNotAdded ? saved.SaveRewards : List<FirebaseData::AreaRewards>());
}
