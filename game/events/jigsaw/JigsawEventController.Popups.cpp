#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/JigsawFrameRewardPopup.h"
#include "game/events/jigsaw/popup/JigsawGrandPrizePopup.h"
#include "game/events/jigsaw/popup/JigsawHtpPopup.h"
#include "game/events/jigsaw/popup/JigsawXlPopup.h"
#include "game/events/shared/EventTimer.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/Popups.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(JigsawEventController, OnJigsawPuzzleHUDIconClick, DebugShowGrandPrizePopup, DebugShowFrameRewardPopup,
          DebugShowXlPopup);

ENLIST(Closing::Ways, {Constants::Tags::JIGSAW, Closing::WhenShown, [](const Ref<SceneObject>& popup) {
                           popup->Get<JigsawEventPopup>()->stateMachine.OnBackButtonPressed();
                       }});

// ---- Loading. A popup is made once, and stays until the home screen is left. ----

Task<> JigsawEventController::PreWarmEventPopupTemplate() {
    return PopupLazyLoader::PreWarm(RES_EVENT_POPUP, "JigsawEventController.PreWarmEventPopupTemplate");
}

bool JigsawEventController::EnsureEventPopupLoaded() try {
    if (jigsawEventPopup) return true;
    jigsawEventPopup = SceneObject::Clone(PopupLazyLoader::RequireTemplate(RES_EVENT_POPUP), Object())->Get<JigsawEventPopup>();
    return bool(jigsawEventPopup);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.EnsureEventPopupLoaded");
    return false;
}

// `popup` stays empty when that fails, which is reported.
template <class Popup>
static Task<> Ensure(Ref<Popup>* popup, Gate loading, const char* path, Ref<SceneObject> parent, std::string name) {
    const Gate::Pass alone = co_await loading.Enter();
    if (*popup) co_return;
    const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync(path, parent, "JigsawEventController." + name);
    *popup = loaded.template Get<Popup>();
}

Task<> JigsawEventController::LoadHtpPopupAsync() {
    co_await Ensure(&jigsawEventPopup->htpPopup, loading_, RES_HTP_POPUP, jigsawEventPopup->Pages, "HtpPopup");
}

Task<> JigsawEventController::LoadAlbumPopupAsync() {
    co_await Ensure(&jigsawEventPopup->jigsawAlbumTimeline, loading_, RES_ALBUM_POPUP, jigsawEventPopup->Pages, "AlbumPopup");
}

Task<> JigsawEventController::LoadXlPopupAsync() { co_await Ensure(&jigsawXlPopup, loading_, RES_XL_POPUP, Object(), "XlPopup"); }

Task<> JigsawEventController::LoadGrandPrizePopupAsync() {
    co_await Ensure(&grandPrizePopup, loading_, RES_GRAND_PRIZE_POPUP, Object(), "GrandPrize");
}

Task<> JigsawEventController::LoadFrameRewardPopupAsync() {
    co_await Ensure(&frameRewardPopup, loading_, RES_FRAME_REWARD_POPUP, Object(), "FrameReward");
}

bool JigsawEventController::IsAnyScreenShown() const {
    const auto isShown = [](const auto& popup) { return popup && popup->IsOn(); };
    return isShown(jigsawEventPopup) || isShown(grandPrizePopup) || isShown(jigsawXlPopup) || claim_;
}

// ---- The event's popup ----

void JigsawEventController::OnJigsawPuzzleHUDIconClick(bool IsAutoOpen) try {
    if (!IsAutoOpen && DashboardAutoOpen::IsHomeBusy()) return;
    if (!jigsawEvent) return;
    Closing::Click();
    if (!isCooldownTimerRunning) StartCooldownTimerAfterJigsawAutoPopup();

    const bool isFirstOpening = !jigsawEvent->HasSeenFTUE();
    const bool hasContent = CurrentPuzzlePack() && JigsawThemeDownloadManager::Instance->AreInitialThemesDownloaded;
    if (!hasContent || (isFirstOpening && !IsReadyForFTUE())) return ShowDownloadContent(IsAutoOpen);
    if (isFirstOpening && !IsAutoOpen) LogJigsawEventIconClick(true);
    OpenJigsawEventPopupAction(IsAutoOpen);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.OnJigsawPuzzleHUDIconClick");
}

void JigsawEventController::LogJigsawEventIconClick(bool isStarted) const {
    std::optional<int> puzzle;
    std::optional<float> revealed;
    if (isStarted) puzzle = GetCurrentPuzzleIndex(), revealed = static_cast<float>(GetCurrentPuzzleRevealedPiecesCount());
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::ScreenName::HOME,
                                    .phylum = Constants::Event::JigsawPuzzle::Id,
                                    .analyticsClass = isStarted ? Words::STARTED : Words::NOT_STARTED,
                                    .family = GetCurrentEventStartTime(),
                                    .value = puzzle,
                                    .value2 = revealed});
}

static Task<> ReportOpening(Running opening, Stopwatch whole, bool isFirst, int64_t loadMs, int64_t setupMs) {
    co_await opening;
    const int64_t totalMs = whole.Milliseconds();
    PopupLazyLoader::LogPopupLoadPerf(isFirst ? "jigsaw" : "jigsaw_reopen", totalMs, loadMs, 0,
                                      fmt::format("setup:{},open:{}", setupMs, totalMs - loadMs - setupMs),
                                      "JigsawEventController");
}

void JigsawEventController::OpenJigsawEventPopupAction(bool isAutoOpen) {
    const Stopwatch whole;
    const bool isFirst = !jigsawEventPopup;
    if (!jigsawEvent || !EnsureEventPopupLoaded()) return;
    const int64_t loadMs = whole.Milliseconds();

    isLastChance = IsEventTimerCompleted();
    AudioManager::Instance->OnPopupOpenSound(0);
    const Running opening = Extends::OpenPopup(jigsawEventPopup->Object());
    jigsawEventPopup->OnPopupViewed(isAutoOpen);

    const Stopwatch setup;
    if (!jigsawEvent->HasSeenFTUE()) {
        LogJigsawEventStart(isAutoOpen);
        Run(StartFtueWithAlbumReady(isAutoOpen));
        Run(LoadHtpPopupAsync());
    } else if (isLastChance) {
        jigsawEventPopup->SetupForLastChance();
        BeginLastChance();
    } else {
        jigsawEventPopup->stateMachine.DetermineAndTransitionToInitialState();
    }
    Run(ReportOpening(opening, whole, isFirst, loadMs, setup.Milliseconds()));
}

void JigsawEventController::BeginLastChance() {
    isLastChance = true;
    GetUserJigsawEventProgress()->ShouldShowLastChance = ShouldShowGrandPrize();
    SetTimerText(EventTimer::FinishedText());
    StorePendingPuzzleData();  // the next start of the game drops the week, should this one end here
    ServerConfig::Instance->SaveLocalData();
}

Task<> JigsawEventController::StartFtueWithAlbumReady(bool isAutoOpen) {
    const InputLock quiet;
    jigsawEventPopup->ClearForFTUE();
    co_await LoadAlbumPopupAsync();
    jigsawEventPopup->SetupForFTUE();
    LogJigsawFtueViewed(isAutoOpen);
}

void JigsawEventController::CloseJigsawEventPopup(bool isAutoClose) {
    try {
        AudioManager::Instance->OnPopupCloseSound(0);
        if (const Ref<JigsawEventPopup> popup = jigsawEventPopup)
            Extends::ClosePopup(popup->Object(), [popup] {
                if (popup) popup->OnHidden();
            });
        if (isLastChance && !isAutoClose) EndWeek();
        UpdateEventIconProgress(false);
    } catch (...) {
        AnalyticsSDK::LogException("JigsawEventController.CloseJigsawEventPopup");
    }
}

// ---- Its pages ----

void JigsawEventController::OpenHowToPlay() { Run(ShowHowToPlay()); }

Task<> JigsawEventController::ShowHowToPlay() {
    if (!jigsawEventPopup->htpPopup) co_await LoadHtpPopupAsync();
    jigsawEventPopup->ShowHowToPlay();
}

void JigsawEventController::EnsureAlbumReady() {
    if (EnsureEventPopupLoaded()) Run(LoadAlbumPopupAsync());
}

void JigsawEventController::EnsureAlbumReady(std::function<void()> onReady) {
    if (jigsawEventPopup->jigsawAlbumTimeline) return onReady();
    Run(WaitForAlbumReady(std::move(onReady)));
}

Task<> JigsawEventController::WaitForAlbumReady(std::function<void()> onReady) {
    co_await LoadAlbumPopupAsync();
    onReady();
}

// ---- The start of an XL run ----

void JigsawEventController::ShowXLStartPopup() try {
    const auto progress = GetUserJigsawEventProgress();
    progress->ShouldShowXLFtue = false;
    if (progress->ShouldShowXLMotd)
        Run(LoadAndOpenXlPopupAsync());
    else
        OnJigsawPuzzleHUDIconClick(true);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.ShowXlEventStartPopup");
}

Task<> JigsawEventController::LoadAndOpenXlPopupAsync() {
    co_await LoadXlPopupAsync();
    if (!jigsawXlPopup || !jigsawEvent) co_return;
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(jigsawXlPopup->Object());
    EventAnalytics::LogXLEventStartViewed(*jigsawEvent);
}

// ---- For developers: as they are drawn, past all rules ----

static void DebugActivatePopup(const Ref<Component>& popup) {
    if (popup) popup->Object().SetActive(true);
}

Task<> JigsawEventController::DebugShowGrandPrizePopup() {
    co_await LoadGrandPrizePopupAsync();
    DebugActivatePopup(grandPrizePopup);
}

Task<> JigsawEventController::DebugShowFrameRewardPopup() {
    co_await LoadFrameRewardPopupAsync();
    DebugActivatePopup(frameRewardPopup);
}

Task<> JigsawEventController::DebugShowXlPopup() {
    co_await LoadXlPopupAsync();
    DebugActivatePopup(jigsawXlPopup);
}
