/*
 * Drives the album's overlays, its loading and the growth of its pages. A caller runs Open first,
 * which hides what an earlier visit left, then TryOrganizeData to deal the themes, and
 * ShowTimeline to reveal them. TimelineData decides which themes go on which page, and
 * AlbumPagedView displays the result. When the player goes back past the oldest page, AppendData
 * deals waiting themes or downloads more, then shows the enlarged list.
 */
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/HapticManager.h"
#include "game/events/jigsaw/album/JigsawAlbumPagedView.h"
#include "game/events/jigsaw/album/JigsawWeekDetailsView.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/Closing.h"
#include "game/widgets/ToastAppear.h"

COMPONENT(JigsawAlbumTimelineController);

using namespace JigsawScreens;
namespace Words = Constants::AnalyticsConstants;

static constexpr int ToastOrder = 41;

void JigsawAlbumTimelineController::Open(Action onClose) {
    Object().SetActive(true);
    Hide(timeline, ftueOverlay, loadingOverlay, toastText);
    const Ref<Button> close = AlbumPagedView->CloseButton;
    Show(close, bool(onClose));
    // The album is opened repeatedly, and without this each opening would add one more action to
    // the same button.
    close->Tap.Clear();
    if (onClose) close->Tap.Add(this, std::move(onClose));
}

void JigsawAlbumTimelineController::ShowLoading(Action onCancel) {
    Show(CancelLoadingButton, bool(onCancel));
    CancelLoadingButton->Tap.Clear();
    // The overlay is hidden here because onCancel may stop the very routine that would have hidden
    // it. With an empty onCancel the button is hidden, so the empty action isn't reached by a tap.
    CancelLoadingButton->Tap.Add(this, [this, onCancel] {
        Closing::Click();
        HideLoading();
        onCancel();
    });
    Show(loadingOverlay);
}

void JigsawAlbumTimelineController::HideLoading() { Hide(loadingOverlay); }
void JigsawAlbumTimelineController::ShowTimeline() { Show(timeline); }

bool JigsawAlbumTimelineController::TryOrganizeData(const std::string& source) {
    // Logged before the check, so an album that turns out to have no pages counts as viewed too.
    AnalyticsSDK::LogUIViewedEvent(
        Words::Home::PUZZLE_ALBUM,
        {.phylum = Words::SCREEN, .analyticsClass = Jigsaw().GetCurrentThemeIdentifier(), .order = source});
    if (!TimelineData.TryCreatePageData()) return false;
    // Pages run from the oldest to the newest, so the last position opens the newest.
    AlbumPagedView->ShowPages(TimelineData.TotalPackCount());
    return true;
}

// ---- Older pages ----

void JigsawAlbumTimelineController::AppendData(Action onAdded) {
    // Themes enough for a full page may be left over from an earlier download, and then no wait is
    // needed.
    if (TimelineData.AlreadyHaveDataForNextPage()) return ShowOlderPages(onAdded);
    ShowLoading([this] { appendDataRoutine.Stop(); });
    appendDataRoutine = Run(AppendDataRoutine(std::move(onAdded)));
}

// A free function, so the task given to the manager holds nothing of this controller.
static Task<> LoadNextPage() { co_await JigsawThemeDownloadManager::Instance->LoadNextPageAsync(); }

// The download is the manager's own, and goes on when the player cancels.
Task<> JigsawAlbumTimelineController::AppendDataRoutine(Action onAdded) {
    co_await JigsawThemeDownloadManager::Instance->Run(LoadNextPage());
    HideLoading();
    ShowOlderPages(onAdded);
}

// The page that was the oldest stays in view.
void JigsawAlbumTimelineController::ShowOlderPages(const Action& onAdded) {
    const int before = TimelineData.TotalPackCount();
    TimelineData.AppendNewPages();
    // Counted rather than taken from AppendNewPages, which also returns true when themes wait but
    // make no page. With 2 pages before and 3 after, added is 1: the old position 1 is now 2,
    // which is shown, and onAdded can step to 1. With none added the view stays at 1 and onAdded
    // is not called.
    const int added = TimelineData.TotalPackCount() - before;
    AlbumPagedView->ShowPages(added + 1);
    if (added > 0) onAdded();
}

// ---- The weeks ----

void JigsawAlbumTimelineController::ShowToast(const std::string& message) {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    toastText->PlayToast(message, ToastOrder);
}

// Must come after Open, which hides the dimming.
void JigsawAlbumTimelineController::HighlightCurrentWeek() {
    Show(ftueOverlay);
    HighlightedWeek = Jigsaw().GetBundleNameFromServerData();
}

bool JigsawAlbumTimelineController::IsWaitingForTapOnWeek() const {
    return std::ranges::any_of(Object().GetAllBelow<JigsawWeekDetailsView>(),
                               [](const auto& week) { return week->IsSingledOut(); });
}
