/*
 * Runs the album screen as one state of the jigsaw popup. Enter starts a routine that opens the
 * album, waits for the themes and shows the pages, or falls back to the puzzle view when there are
 * none. A tapped week leads to the puzzle view or, once its pictures are loaded, to the history
 * view, with the choice handed over in the context. Both loads share loadDataRoutine, which Exit
 * stops, so a pending load can't change the state after it was left.
 */
#include "game/events/jigsaw/album/AlbumTimelineState.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/content/AlbumThemeManager.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"

using namespace JigsawScreens;
using enum PopupStateType;

void AlbumTimelineState::Enter(PopupStateType previous) { loadDataRoutine = context.StartRoutine(LoadData(NameOf(previous))); }

// Errors are logged and end like an album without pages, if they come before hasPages is set. The
// fallback stands after the try block because a coroutine can't await inside a catch handler.
Task<> AlbumTimelineState::LoadData(std::string source) {
    bool hasPages = false;
    try {
        if (!popup.jigsawAlbumTimeline) throw std::runtime_error("JigsawAlbumTimeline not wired");
        JigsawAlbumTimelineController& album = *popup.jigsawAlbumTimeline;
        album.Open([this] { OnBackButtonPressed(); });
        album.OnWeekDetailsViewClicked = std::bind_front(&AlbumTimelineState::OnWeekDetailsViewClicked, this);
        // Calls TransitionTo and not Leave: the tap comes from outside the routine, whose handle
        // must remain for Exit to stop.
        album.ShowLoading([this] { TransitionTo(ALL_PUZZLES_VIEW); });
        const Ref<JigsawThemeDownloadManager> themes = JigsawThemeDownloadManager::Instance;
        // The manager runs the fetch, so stopping this routine ends only the wait.
        co_await themes->Run(themes->GetInitialThemesUserDataAsync());
        hasPages = album.TryOrganizeData(source);
        album.HideLoading();
        album.ShowTimeline();
    } catch (...) {
        AnalyticsSDK::LogException("AlbumTimelineState.Enter");
    }
    if (hasPages) co_return;
    co_await EndOfFrame();  // the state can't be left while it is entered
    Leave(ALL_PUZZLES_VIEW);
}

// For calls that may come from inside loadDataRoutine. The handle is cleared before the
// transition, so that Exit has no hold on the routine that is still executing this.
void AlbumTimelineState::Leave(PopupStateType next) {
    loadDataRoutine = {};  // the caller, which is at its end
    TransitionTo(next);
}

void AlbumTimelineState::Exit(PopupStateType) {
    loadDataRoutine.Stop();
    // The album can be missing here, since LoadData leaves the state in that case too.
    if (popup.jigsawAlbumTimeline) Hide(popup.jigsawAlbumTimeline);
}

void AlbumTimelineState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    TransitionTo(ALL_PUZZLES_VIEW);
}

// ---- A week's pictures ----

void AlbumTimelineState::OnWeekDetailsViewClicked(std::string bundleName) {
    const auto running = Jigsaw().GetUserJigsawEventProgress();
    // On the first attempt the running week opens as the live puzzles. From attempt 2 on it goes
    // to the history like a past week.
    if (bundleName == running->BundleName && running->AttemptNumber < 2) return TransitionTo(ALL_PUZZLES_VIEW);
    PerformNetworkCheckForTransition(std::move(bundleName));
}

// The retry comes back here with the same name, so both the loaded pack and the connection are
// checked afresh.
void AlbumTimelineState::PerformNetworkCheckForTransition(std::string bundleName) {
    if (AlbumThemeManager::Instance->IsPuzzleThemePackLoaded(bundleName))
        ShowHistory(bundleName);
    else if (NetworkData::IsInternetConnection())
        loadDataRoutine = context.StartRoutine(LoadAndTransitToAllPuzzleHistoryView(std::move(bundleName)));
    else
        AskForConnection(std::move(bundleName));
}

void AlbumTimelineState::AskForConnection(std::string bundleName) {
    OfferRetryWithoutInternet([this, bundleName] { PerformNetworkCheckForTransition(bundleName); },
                              {.onClose = [this] { popup.ClosePopup(); },
                               .staysWhileOffline = true,
                               .screenName = Constants::AnalyticsConstants::Home::PUZZLE_ALBUM});
}

Task<> AlbumTimelineState::LoadAndTransitToAllPuzzleHistoryView(std::string bundleName) {
    // Cancelling stops the load but makes no transition, so the player stays in the album.
    popup.jigsawAlbumTimeline->ShowLoading([this] { loadDataRoutine.Stop(); });
    const bool isThere = co_await AlbumThemeManager::Instance->LoadPuzzleThemePack(bundleName);
    popup.jigsawAlbumTimeline->HideLoading();
    if (isThere)
        ShowHistory(bundleName);
    else
        AskForConnection(bundleName);
}

// The pack must be loaded by now. The context is filled before Leave, because the transition hands
// over to the next state.
void AlbumTimelineState::ShowHistory(const std::string& bundleName) {
    const auto running = Jigsaw().GetUserJigsawEventProgress();
    const auto week =
        bundleName == running->BundleName ? running : JigsawThemeDownloadManager::Instance->BundleNameToUserProgress[bundleName];
    context.PuzzleName = bundleName;
    context.CurrentPuzzleIndex = week->CurrentPuzzleIndex;
    // A second attempt counts as completed, even while the new round's own flag is still false.
    context.HasCompletedAllPuzzle = week->HasCollectedAllPuzzels || week->AttemptNumber > 1;
    context.ThemePackToShow = AlbumThemeManager::Instance->GetPuzzleThemePack(bundleName);
    Leave(ALL_PUZZLES_VIEW_HISTORY);
}
