#include "game/events/stamps/StampCollectionEventController.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/ui/Canvas.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/lobby/StampCollectionLobby.h"
#include "game/events/stamps/prizes/StampCollectionCompletionReward.h"
#include "game/events/stamps/prizes/StampPackCompletionReward.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/OverlayPopupMapper.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/store/StoreConfig.h"

using Controller = StampCollectionEventController;
namespace Home = Constants::AnalyticsConstants::Home;

COMPONENT(StampCollectionEventController, OnHUDIconClick, OnCloseHTPPopup);

static constexpr auto RES_SC_POPUPS = "Popups/StampCollection/StampCollectionPopups";
static constexpr auto RES_SC_HTP = "Popups/StampCollection/StampCollection_HTP";
static constexpr auto RES_SC_START = "Popups/StampCollection/GrandFeast_Started";
static constexpr auto RES_SC_END = "Popups/StampCollection/GrandFeast_Ended";
static constexpr auto RES_SC_DEFAULT_END = "Popups/StampCollection/StampCollection_Ended";

// ---- What is due ----

bool Controller::ShouldShowStartPopup() const {
    return stampCollectionEvent && currentStampCollectionPack && !GetUserStampCollectionEventProgress()->HasSeenEventStartPopup;
}

bool Controller::ShouldShowEndPopup() const {
    return stampCollectionEvent && IsEventTimerCompleted() &&
           !GetUserStampCollectionEventProgress()->HasCollectedUnclaimedRewards;
}

bool Controller::ShouldShowGrandPrizePopup() const {
    const auto progress = GetUserStampCollectionEventProgress();
    return stampCollectionEvent && progress->HasCompletedAllPacks && !progress->HasCollectedCollectionRewards;
}

bool Controller::ShouldShowPackCompletionPopup() const {
    return stampCollectionEvent &&
           GetUserStampCollectionEventProgress()->CurrentCollectionProgress.Find(StampPackProgress::IsUnclaimed);
}

// ---- Those that are loaded when they are needed ----

Task<bool> Controller::Place(Lazy& popup, const char* path, const char* context) {
    if (popup.Content) co_return true;
    const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync(
        path, popupParent_, std::string("StampCollectionEventController.") + context);
    popup.Content = loaded.Content;
    if (const auto mapper = loaded.Get<OverlayPopupMapper>()) mapper->FixOverlayCanvas("StampCollectionPopupMapperBase");
    co_return loaded.Success;
}

void Controller::CleanupLazyPopups() {
    SceneObject::Destroy(_scPopupsInstance);
    for (Lazy* popup : {&htpPopup_, &startPopup_, &endPopup_, &defaultEndPopup_}) {
        popup->Loading.Stop();
        SceneObject::Destroy(popup->Content);
    }
}

void Controller::OpenStampCollectionEventStartPopup() {
    if (!startPopup_.Loading) startPopup_.Loading = Run(LoadAndOpenStartPopupAsync());
}

Task<> Controller::LoadAndOpenStartPopupAsync() {
    if (co_await Place(startPopup_, RES_SC_START, "StartPopup")) StampScreens::Open(startPopup_.Content);
}

void Controller::OpenStampCollectionEventEndPopup() {
    if (!endPopup_.Loading) endPopup_.Loading = Run(LoadAndOpenEndPopupAsync());
}

Task<> Controller::LoadAndOpenEndPopupAsync() {
    if (currentStampCollectionPack && co_await Place(endPopup_, RES_SC_END, "EndPopup")) {
        StampScreens::Open(endPopup_.Content);
    } else if (co_await Place(defaultEndPopup_, RES_SC_DEFAULT_END, "DefaultEndPopup")) {
        StampScreens::Open(defaultEndPopup_.Content);
    } else {
        AnalyticsSDK::LogException(std::runtime_error("Failed to load stamp collection default end popup"),
                                   "StampCollectionEventController.LoadAndOpenDefaultEndPopupAsync");
    }
}

void Controller::ShowHowToPlayPopup() {
    if (!htpPopup_.Loading) htpPopup_.Loading = Run(LoadAndShowHtpPopupAsync());
}

Task<> Controller::LoadAndShowHtpPopupAsync() {
    if (co_await Place(htpPopup_, RES_SC_HTP, "HtpPopup"))
        StampScreens::Open(htpPopup_.Content);
    else if (lobby_)
        lobby_->OnHTPClosed();  // the guide goes on without it
}

void Controller::OnCloseHTPPopup() {
    Closing::Click();
    if (htpPopup_.Content) StampScreens::Close(htpPopup_.Content);
    if (lobby_) lobby_->OnHTPClosed();
}

// ---- Prizes ----

void Controller::OpenStampCollectionGrandPrizePopup() { stampCollectionCompletionReward->ShowGrandPrizePopup(); }

void Controller::OpenStampCollectionPackCompletionPopup() {
    try {
        if (CanShowPrizes() && ShouldShowPackCompletionPopup()) {
            const std::string id =
                GetUserStampCollectionEventProgress()->CurrentCollectionProgress.Find(StampPackProgress::IsUnclaimed)->PackId;
            const auto indexIn = [&](const auto& list) {
                return list.IndexWhere([&](const auto& one) { return one.PackId == id; });
            };
            const auto& prizes = stampCollectionEvent->Collections;
            const auto& packs = currentStampCollectionPack->Packs;
            return stampPackCompletionReward->Init(prizes[indexIn(prizes)], packs[indexIn(packs)]);
        }
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionEventController.OpenStampCollectionPackCompletionPopup");
        HasPrizeFailed = true;
    }
}

// ---- The icon, and the guide that begins there ----

void Controller::ShowFtueIfApplicable(bool hasSeemFtue) {
    StoreConfig::ResetStoreUI();  // from now on its packs hold envelopes
    if (!hasSeemFtue) {
        isFtueRunning.emplace();
        EventIconCanvas->SetLifts(true);
        FtueHand->SetActive(true);
    }
    StampAnalytics::LogEventStart(false);
}

void Controller::EndFtue() { isFtueRunning.reset(); }

void Controller::OnHUDIconClick() {
    const bool isLocked = stampCollectionEvent && ServerDataConfig::CurrentLevelIndex() < stampCollectionEvent->LevelStart;
    if (!isFtueRunning && (isLocked || DashboardAutoOpen::IsHomeBusy())) return;
    Closing::Click();
    if (isFtueRunning) {
        StampAnalytics::LogFtueEvent(Home::HUD_BUTTON);
        EventIconCanvas->SetLifts(false);
        FtueHand->SetActive(false);
    } else {
        StampAnalytics::Log(Constants::AnalyticsEvents::UI_ACTION, Home::HOME);
    }
    currentStampCollectionPack ? OpenStampCollectionLobby() : HandleCollectionPackDownload();
}

// ---- The lobby ----

void Controller::PreWarmPopupTemplate() {
    Run(PopupLazyLoader::PreWarm(RES_SC_POPUPS, "StampCollectionEventController.PreWarmPopupTemplate"));
}

bool Controller::LoadAllStampCollectionPopups() try {
    _scPopupsInstance = SceneObject::Clone(PopupLazyLoader::RequireTemplate(RES_SC_POPUPS), popupParent_);
    lobby_ = _scPopupsInstance->GetBelow<StampCollectionLobby>();
    if (!lobby_) throw std::runtime_error("The lobby was not found after loading its template");
    return true;
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.LoadAllStampCollectionPopups");
    CleanupLazyPopups();
    return false;
}

void Controller::OpenStampCollectionLobby(std::function<void()> OnComplete) {
    const Stopwatch total;
    const bool isFirstOpen = !lobby_;
    if (isFirstOpen && !LoadAllStampCollectionPopups()) {
        AnalyticsSDK::LogException(std::runtime_error("Failed to load stamp collection popups"),
                                   "StampCollectionEventController.OpenStampCollectionLobby");
        EndFtue();
        return;
    }
    StampScreens::Open(lobby_, [=, loadMs = isFirstOpen ? total.Milliseconds() : 0, opening = Stopwatch()] {
        PopupLazyLoader::LogPopupLoadPerf(isFirstOpen ? "stamp_collection" : "stamp_collection_reopen", total.Milliseconds(),
                                          loadMs, 0, fmt::format("open:{}", opening.Milliseconds()),
                                          "StampCollectionEventController");
        if (OnComplete) OnComplete();
    });
    Preferences::SetInt(Constants::PlayerPrefsKeys::SHOW_STAMP_COLLECTION_JEWEL_ICON, 0);
    SetHUDJewelIconVisibility();
}

void Controller::CloseStampCollectionLobbyPopup() {
    if (lobby_) lobby_->CloseStampCollectionLobbyPopup();
}

void Controller::CloseStampPackDetailsPopup() {
    if (lobby_) lobby_->CloseStampPackDetailsPopup();
}

void Controller::CloseStampPacksPagedViewPopup() {
    if (lobby_) lobby_->CloseStampPacksPagedViewPopup();
}

void Controller::RefreshStampLobbyAfterPurchase() {
    if (lobby_ && lobby_->IsOn()) lobby_->Refresh();
    SetHUDJewelIconVisibility();
}
