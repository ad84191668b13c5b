#include "game/events/davi/DaviDashboardManager.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/content/NewContentUI.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/davi/DaviTimer.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/Popups.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

COMPONENT(DaviDashboardManager, OnDaviPlayButtonClick);

using namespace Davi;
using ServerDataConfig::CurrentDaviLevelIndex;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using enum PopupName;

namespace {

// An ad closes the popup, which the explanation doesn't allow.
void OfferCoinsForAd(bool isExplaining) {
    if (!isExplaining && AdManager::IsRewardedEnable() && InterfaceData::IsRewardedAdProbability(InterfaceData::LevelStart))
        BeforeLevel::Instance->OpenWatch();
    else
        AdManager::LoadRewarded("");
}

}

void DaviDashboardManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

// ---- The popup opens ----

void DaviDashboardManager::OnDaviLevelButtonClick(bool isButtonClick) {
    const bool wasGuided = CoinHarvestUI::IsGuidanceShown();
    if (isButtonClick) {
        if (!wasGuided && (ProcessConfig::IsBusy() || DashboardAutoOpen::Instance->CheckAnyEventPending())) return;
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    }
    try {
        AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::HOME,
                                                           .phylum = Words::Home::DAILY_PUZZLE,
                                                           .analyticsClass = Player().hasUserSeenFeedMeFTUE ? "puzzle" : "ftue"});
        ShowExplanation(!Progress().HasSeenDaviPreLevelFTUE);
        if (!Progress().HasSeenDaviPreLevelFTUE) AnalyticsSDK::LogUIViewedEvent(Words::Home::DAILY_PUZZLE_INTRO);
        if (wasGuided) CoinHarvestUI::Instance->EndDailyPuzzleFTUE();
        if (DashboardTutorial& tutorial = *DashboardTutorial::Instance; tutorial.IsLevelPlayButtonTutorial)
            tutorial.CloseLevelPlayButtonTutorial();

        if (!CheckIsDaviLevelDownloaded())
            FetchPuzzle();
        else if (!ProcessConfig::IsBusy())
            Open(isButtonClick);
    } catch (...) {
        AnalyticsSDK::LogException("DaviDashboardManager.OnDaviLevelButtonClick");
    }
}

// The only way on from the explanation is to try the puzzle.
void DaviDashboardManager::ShowExplanation(bool isShown) {
    FTUE_For_Pre_Level_Popup->SetActive(isShown);
    Choices->SetActive(!isShown);
    daviLevelStartPopup->PopupBtn->Object().SetActive(!isShown);
    daviLevelStartPopup->OverlayBtn->SetInteractable(!isShown);
}

void DaviDashboardManager::Open(bool isButtonClick) {
    DashboardAutoOpen::Instance->SkipEventProgress();
    ProcessConfig::Instance->ShouldAnimateButton = DashboardConfig::Instance->isPrelevelPopupProcessing = true;
    ZovoraziBoosters::Instance->DeselectNonInfiniteBoosters();
    SetDaviLevelData();
    if (!isButtonClick) ServerConfig::Instance->SaveGlobalData();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    RestartCountdown();

    const Ref<SceneObject> popup = BeforeLevel::Instance->DaviLevelStart;
    Extends::OpenPopup(popup, [popup] {
        if (!popup) return;
        DashboardConfig::Instance->isPrelevelPopupProcessing = false;
        DashboardConfig::RaiseOnLevelDataOpen();
        AnalyticsSDK::LogUIViewedEvent(*popup);
    });
    OfferCoinsForAd(FTUE_For_Pre_Level_Popup->IsActive());
}

void DaviDashboardManager::SetDaviLevelData() {
    BeforeLevel::Instance->RewardKeychain->SetText(fmt::format("<sprite index=0> {}", NextLevel::CoinsForAd()));
}

// ---- The puzzle isn't on the device ----

bool DaviDashboardManager::CheckIsDaviLevelDownloaded() try {
    const int level = CurrentDaviLevelIndex();
    if (!DaviDownloadManager::ReadLevel(level).empty()) return true;
    if (NetworkData::IsInternetConnection()) DaviDownloadManager::TryRedownloadCurrentLevel(level);
    return false;
} catch (...) {
    AnalyticsSDK::LogException("DaviDashboardManager.CheckIsDaviLevelDownloaded");
    return false;
}

void DaviDashboardManager::FetchPuzzle() {
    if (!NetworkData::IsInternetConnection()) return ShowNoInternetPopupWithRetry();
    const auto download = [self = Ref(this)] {
        self->download_.Stop();
        self->download_ = self->Run(self->DownloadPuzzle());
    };
    const auto close = [self = Ref(this)] {
        self->download_.Stop();
        HomeNotices::CloseNotice(HomeNotices::Instance->NewContent);
    };
    HomeNotices::Instance->ShowNewContentPopup(download, close, false, true);
}

// What counts is the file, whatever the download reports. After one retry it is the player's turn.
Task<> DaviDashboardManager::DownloadPuzzle() {
    constexpr int Tries = 2;
    const Ref<NewContentUI> notice = HomeNotices::Instance->NewContent->Get<NewContentUI>();
    const int level = CurrentDaviLevelIndex();
    notice->PrepareDownloadingContentPopup();
    bool isThere = false;
    for (int tried = 0; tried < Tries && !isThere; tried++) {
        co_await DaviDownloadManager::TryRedownloadCurrentLevel(level);
        isThere = !DaviDownloadManager::ReadLevel(level).empty();
    }
    co_await Until([] { return !ProcessConfig::Instance->IsPopupProcessing; });
    if (!notice || !notice->IsOn()) co_return;
    if (!isThere) co_return notice->PrepareFailedNewContentPopup();
    notice->OnUpdateDownloadProgress(1);
    HomeNotices::CloseNotice(notice, [self = Ref(this)] {
        if (self) self->OnDaviLevelButtonClick(false);
    });
}

void DaviDashboardManager::ShowNoInternetPopupWithRetry() try {
    const auto retry = [self = Ref(this)] {
        if (self)
            NetworkData::IsInternetConnection() ? self->OnDaviLevelButtonClick(false) : self->ShowNoInternetPopupWithRetry();
    };
    OfferRetryWithoutInternet(retry, {.isReported = false});
} catch (...) {
    AnalyticsSDK::LogException("DaviDashboardManager.ShowNoInternetPopupWithRetry");
}

// ---- The solve button ----

void DaviDashboardManager::OnDaviPlayButtonClick() try {
    const int level = CurrentDaviLevelIndex();
    Player().hasUserSeenFeedMeFTUE = Progress().HasSeenDaviPreLevelFTUE = true;
    Player().shouldShowDaviLostPopup = false;
    Save();
    if (ProcessConfig::IsBusy()) return;

    const std::string text = DaviDownloadManager::ReadLevel(level);
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(!text.empty());
    LogPlayButtonClicked();
    AudioManager::Instance->OnButtonClick();
    if (text.empty()) {
        BeforeLevel::Instance->CloseWatch();
        Extends::ClosePopup(BeforeLevel::Instance->DaviLevelStart, [self = Ref(this)] {
            if (self) self->FetchPuzzle();
        });
        return;
    }
    if (CoinHarvestTimeHandle::Instance) CoinHarvestTimeHandle::Instance->ClearHarvestTimer();
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    LevelMapData::Instance->LoadDaviMapData(level, text);
    AudioManager::Instance->Set_BackgroundClip(AudioManager::DaviMusic, true);
    ProcessConfig::Instance->LoadScene(Constants::SceneName::ZOVORAZI, false);
} catch (...) {
    AnalyticsSDK::LogException("DaviDashboardManager.OnDaviPlayButtonClick");
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);
}

void DaviDashboardManager::LogPlayButtonClicked() try {
    const int boosters = static_cast<int>(std::ranges::count_if(Booster::All(), &Booster::IsSelected));
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::Home::DAILY_PUZZLE_LEVEL_PREP,
                                                       .phylum = Words::Home::PLAY,
                                                       .value = boosters,
                                                       .value3 = Words::BUTTON_CLICK});
} catch (...) {
    AnalyticsSDK::LogException("DaviDashboardManager.LogPlayButtonClicked");
}

// ---- The time left today ----

void DaviDashboardManager::OnEnable() {
    DaviTimer::OnTimeUpdated.Add(this, &DaviDashboardManager::HandleTimeUpdated);
    DaviTimer::OnTimerExpired.Add(this, &DaviDashboardManager::HandleTimerExpired);
    DaviTimer::StartListening();
    RestartCountdown();
}

void DaviDashboardManager::OnDisable() {
    DaviTimer::OnTimeUpdated.RemoveOf(this);
    DaviTimer::OnTimerExpired.RemoveOf(this);
    DaviTimer::StopListening();
}

void DaviDashboardManager::RestartCountdown() {
    DaviTimer::ResetExpiredState();
    EnableSolveButton(true);
    HandleTimeUpdated(DaviTimer::GetRemainingTimeText());
}

void DaviDashboardManager::EnableSolveButton(bool isEnabled) {
    SolveButton->SetInteractable(isEnabled);
    SolveButtonFace->SetSprite(isEnabled ? "kit/button_go" : "kit/button_off");
    SolveButtonLabel->SetStyle(isEnabled ? "button go" : "button off");
}

void DaviDashboardManager::HandleTimeUpdated(std::string text) {
    TimerText->SetText(text);
    FTUE_Timertext->SetText(text);
}

void DaviDashboardManager::HandleTimerExpired() {
    EnableSolveButton(false);
    TimerText->SetText(Strings::Find("screen_text/time_over"));
    ShowExplanation(false);  // or nothing would lead out of the popup
}
