#include "game/store/StoreUI.h"

#include "engine/content/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/device/AudioManager.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreInitFailPopupLoader.h"
#include "game/store/StoreProcessingView.h"

namespace Words = Constants::AnalyticsConstants;

using Constants::AnalyticsConstants::STORE_SCREEN_1, Constants::AnalyticsConstants::STORE_SCREEN_2;

COMPONENT(StoreUI, OnCloseStoreClicked, OnMoreButtonClick, OnCloseStoreStateClicked, OnRewardsScreenContinueButtonClick,
          OnLocalBuyClicked, OnLocalCloseClicked);

void StoreUI::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void StoreUI::ShowProcessingView(bool isShown) { StoreProcessingView->Object().SetActive(isShown); }
bool StoreUI::IsProcessingViewShown() const { return StoreProcessingView->Object().IsActive(); }

// ---- Opening ----

static void LogStoreViewed(const SceneObject& store) {
    if (!StoreConfig::Instance->isFromStampCollection) return AnalyticsSDK::LogUIViewedEvent(store, {.value = STORE_SCREEN_1});
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    const bool isGrandCollection = events && events->StampCollection && events->StampCollection->IsGrandCollectionRunning;
    AnalyticsSDK::LogUIViewedEvent(store, {.phylum = Constants::Event::StampCollection::Id,
                                           .order = isGrandCollection ? Words::GRAND_COLLECTION : Words::BASE_COLLECTION,
                                           .value = STORE_SCREEN_2});
}

void StoreUI::ShowStore(bool isButtonClick) {
    if (!StoreConfig::IsInitialized()) {
        // After a double tap the set-up is under way already, and a second one would count as its failure.
        if (!IsProcessingViewShown()) InitializeStore();
        return;
    }
    if (Store->IsActive()) return;
    if (isButtonClick) AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    if (DashboardUI::Instance)
        DashboardUI::Instance->OnCoinInStore(0);
    else if (PlayingUI::Instance)
        CoinCounter::Instance->OnCoinInStore(false);
    UpdateShopHeaderAndFooter();
    StoreConfig::Instance->UpdateStoreProducts();
    Stall->SetInteractable(true);
    Extends::OpenPopup(Store, [this] {
        LogStoreViewed(*Store);
        AdEventTracker::TrackGameShopEnter();
    });
    ShowList(ContentRectExtended->Object().IsActive());
    if (const Ref<Button> background = Extends::GetBackgroundButton()) background->Tap.Clear();
}

void StoreUI::UpdateShopHeaderAndFooter() {
    const bool isForEnvelopes = StoreConfig::Instance->isFromStampCollection;
    StoreHeaderText->SetText(isForEnvelopes ? Strings::Find("store/store_envelopes_header")
                                            : LocalizationData::GetLocalizedString(Localize::STORE_HEADER));
    shopFooterText->SetActive(isForEnvelopes);
    RemoveAdsText->SetActive(!isForEnvelopes && FirebaseConfig::AD()->IsAdEnable &&
                             !ServerDataConfig::Player().hasPurchasedNoAdsPack);
}

void StoreUI::ShowList(bool isExtended) {
    ContentRect->Object().SetActive(!isExtended);
    ContentRectExtended->Object().SetActive(isExtended);
    if (!Store->IsActive()) return;
    Ui::Arrange();
    (isExtended ? ContentRectExtended : ContentRect)->SetPositionX(0);
}

void StoreUI::OnMoreButtonClick() {
    AudioManager::Instance->OnButtonClick();
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::Home::SHOP, .phylum = Words::Home::MORE_OFFERS, .value3 = Words::BUTTON_CLICK});
    AnalyticsSDK::LogUIViewedEvent(*Store, {.value = STORE_SCREEN_2});
    ShowList(true);
}

// ---- When the service isn't ready ----

void StoreUI::InitializeStore(std::function<void()> successAction) {
    if (!NetworkData::IsInternetConnection()) {
        Run(RetryOrGiveUp(ShowNoInternet(), successAction));
        return;
    }
    ShowProcessingView(true);
    StoreProcessingView->Init(LocalizationData::GetLocalizedString(Localize::LOADING), false);
    const auto onReady = [this, successAction] {
        StoreConfig::Instance->RegisterInitAction(nullptr, nullptr);
        if (successAction) return successAction();
        ShowProcessingView(false);
        ShowStore(true);
    };
    // A set-up that succeeds after the player was told of its failure opens nothing.
    const auto onFailure = [this, successAction] {
        StoreConfig::Instance->RegisterInitAction(nullptr, nullptr);
        ShowProcessingView(false);
        Run(RetryOrGiveUp(ShowRetryInitPopup(), successAction));
    };
    StoreConfig::Instance->RegisterInitAction(onReady, onFailure);
    StoreConfig::InitializePurchase();
    initializeRoutine.Stop();
    initializeRoutine = Run(StoreConfig::Instance->CheckForInitialize());
}

Ref<SceneObject> StoreUI::ShowNoInternet() {
    const auto close = [] {
        Closing::CloseSound(0.15f);
        Extends::ClosePopup(DashboardUI::Instance ? HomeNotices::Instance->NoInternet : PlayingUI::Instance->NoInternet);
    };
    const auto retry = [this, close] {
        isRetryAsked_ = true;
        AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
        Closing::Click();
        close();
    };
    if (DashboardUI::Instance) {
        HomeNotices::Instance->ExceptionRaiseNoInternet(retry, close);
        return HomeNotices::Instance->NoInternet;
    }
    if (!PlayingUI::Instance) return nullptr;
    PlayingUI::Instance->ExceptionRaise(retry, close, "", "");
    return PlayingUI::Instance->NoInternet;
}

Ref<SceneObject> StoreUI::ShowRetryInitPopup() {
    const Ref<SceneObject> popup = DashboardUI::Instance              ? DashboardUI::Instance->StoreInitFailPopup
                                   : StoreInitFailPopupLoader::Load() ? GameUIManager::Instance->StoreInitFailPopup
                                                                      : nullptr;
    if (!popup) return nullptr;
    AnalyticsSDK::LogUIViewedEvent(*popup);
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(popup);
    Event<>& retry = popup->Get<StoreInitFailPopupMapper>()->RetryButton->Tap;
    retry.Clear();
    retry.Add(this, [this, popup] {
        isRetryAsked_ = true;
        Closing::ClickAndCloseSound();
        Extends::ClosePopup(popup);
    });
    return popup;
}

// For those who sent the player here, a store that stays shut is one that was closed: they go on.
Task<> StoreUI::RetryOrGiveUp(Ref<SceneObject> notice, std::function<void()> successAction) {
    isRetryAsked_ = false;
    co_await Until([notice] { return !notice || !notice->IsActiveInScene(); });
    StoreInitFailPopupLoader::Destroy();
    if (isRetryAsked_)
        InitializeStore(successAction);
    else
        OnStoreClosed(true);
}

// ---- Closing ----

void StoreUI::OnCloseStoreClicked() {
    if (!ProcessConfig::IsBusy()) StackManager::Instance->OnBackButtonPressed();
}

void StoreUI::CloseStore(bool shouldInvokeStoreEvents) {
    if (!Store->IsActive()) return OnStoreClosed(shouldInvokeStoreEvents);
    Stall->SetInteractable(false);  // a tap that is meant for what comes next buys nothing
    Extends::ClosePopup(Store, [this, shouldInvokeStoreEvents] { OnStoreClosed(shouldInvokeStoreEvents); });
}

void StoreUI::OnStoreClosed(bool shouldInvokeStoreEvents) {
    if (DashboardUI::Instance)
        DashboardUI::Instance->CloseCoinInStore(0);
    else if (PlayingUI::Instance)
        CoinCounter::Instance->CloseCoinInStore();
    ShowList(false);
    if (StoreConfig& store = *StoreConfig::Instance; store.CurrentPurchasingProduct)
        store.ResetStoreOverlays();
    else
        store.ResetStoreFlags();
    if (!shouldInvokeStoreEvents) return;
    RunStoreEvents();
    RunStoreClosedEvent();
    ReturnToLostLevel();
}

// Unless somebody has opened something else, the store has stood in place of the popup of a lost level.
void StoreUI::ReturnToLostLevel() {
    const bool isLost = GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::OVER;
    if (isLost && StackExtension::IsNullable() && !levelStartComes_) LostLevel::Instance->OnGameOver();
}

void StoreUI::RunStoreEvents() {
    Event<> listeners = std::exchange(StoreEvents, {});
    const int count = std::exchange(StoreEventListenerCounts, 0);
    RewardController::IsSavedEvents = false;  // no later treasure box has anything to do with the store
    StoreConfig::CanRemoveStoreListener = true;
    listeners();
    if (std::exchange(StoreConfig::CanRemoveStoreListener, true)) return;
    StoreEvents.Add(std::move(listeners));
    StoreEventListenerCounts += count;
}

void StoreUI::RunStoreClosedEvent() { std::exchange(OnStoreClosedEvent, {})(); }
