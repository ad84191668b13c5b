#include "game/events/jigsaw/popup/BrowsingStates.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/popup/AllPuzzleButton.h"
#include "game/events/jigsaw/popup/AllPuzzlesThumbnails.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/CompletePuzzlePagedView.h"
#include "game/events/jigsaw/popup/HistoryPuzzleGridView.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/PuzzlePlay.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/InputLock.h"

using namespace JigsawScreens;
namespace Analytics = Constants::AnalyticsConstants;
using enum PopupStateType;

namespace {

void LogPictureViewed(AnalyticsSDK::Text theme, const std::string& week, int puzzleOrder) {
    const int place = JigsawHelper::TryGetIndexOfSetInTheme(week);
    if (place < 0) return;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_VIEWED, {.kingdom = Analytics::Home::PUZZLE_ALBUM,
                                                                           .phylum = Analytics::Home::PUZZLES,
                                                                           .analyticsClass = std::move(theme),
                                                                           .order = week,
                                                                           .value = puzzleOrder,
                                                                           .value2 = static_cast<float>(place)});
}

// From a past week, whose look must not come along
void LeadToAlbum(JigsawEventPopup& popup) {
    popup.viewAlbumTimelineButton->Init([&popup] {
        popup.SetupCurrentTheme();
        popup.TransitionToAlbumTimelineState();
    });
}

bool IsXLNext() {
    const auto event = Jigsaw().GetJigsawEvent();
    const auto xl = ExperimentHelper::GetXLEventsConfigForEvent(event->Id);
    return EventManager::ShouldStartXLEvent(*event) || (event->IsXLVersionRunning() && xl && xl->IsSticky);
}

}

// ---- This week ----

void AllPuzzlesViewState::Enter(PopupStateType) {
    ToggleVisibilityOfRequiredElements();
    SetupButtons();
    ModifyElementsForCompletedAllPuzzles();
}

void AllPuzzlesViewState::ToggleVisibilityOfRequiredElements() {
    Hide(popup.puzzlePlay);
    Show(popup.allPuzzlesThumbnails);
    Show(popup.closeButton);
    popup.allPuzzlesButton->Hide(false);
    popup.EnableViewTimelineButton();
}

void AllPuzzlesViewState::SetupButtons() {
    popup.viewAlbumTimelineButton->Init([this] { popup.TransitionToAlbumTimelineState(); });
    popup.SetCloseAction([this] { OnBackButtonPressed(); });
    popup.allPuzzlesThumbnails->Init([this] { TransitionTo(PUZZLE_PLAY); },
                                     [this](const PuzzleItem& puzzle) {
                                         popup.BrowseCurrentWeek(puzzle);
                                         LogPictureViewed({}, Jigsaw().GetBundleNameFromServerData(), puzzle.Order);
                                         TransitionTo(COMPLETED_PUZZLE_VIEW);
                                     });
}

void AllPuzzlesViewState::ModifyElementsForCompletedAllPuzzles() {
    const bool isPlayed = !Jigsaw().HasCompletedAllPuzzles();
    popup.allPuzzlesThumbnails->SetGrandPrizeMode(isPlayed);
    Show(popup.grandPrizePanel, isPlayed);
    Show(popup.timerHeaderBgImage, isPlayed);
    Show(popup.pieceTokenHUD, isPlayed);
    Show(popup.htpInfoButton, isPlayed);
    Show(popup.allPuzzlesCompleteText, !isPlayed);
    if (!isPlayed)
        popup.allPuzzlesCompleteText->SetText(
            Words(IsXLNext() ? Localize::JIGSAW_ALL_COMPLETED_TEXT_XL : Localize::JIGSAW_ALL_COMPLETED_TEXT));
}

void AllPuzzlesViewState::Exit(PopupStateType next) {
    popup.SetCloseAction(nullptr);
    Show(popup.allPuzzlesThumbnails, next == HOW_TO_PLAY);
    Hide(popup.allPuzzlesCompleteText);
}

void AllPuzzlesViewState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    popup.ClosePopup();
}

// ---- A past week ----

void AllPuzzlesViewHistoryState::Enter(PopupStateType) {
    const PuzzleThemePack& pack = *context.ThemePackToShow;
    popup.SetupTheme(JigsawLook(pack.theme));
    Show(popup.allPuzzlesViewHistoryParent);
    popup.allPuzzlesViewHistoryParent->Init(pack, context.CurrentPuzzleIndex, context.HasCompletedAllPuzzle,
                                            [this](int puzzleIndex) { OnThumbnailClicked(puzzleIndex); });
    popup.allPuzzlesButton->Hide(false);
    popup.EnableViewTimelineButton();
    Hide(popup.htpInfoButton, popup.timerHeaderBgImage, popup.pieceTokenHUD, popup.grandPrizePanel);
    Show(popup.closeButton);
    popup.SetCloseAction([this] { OnBackButtonPressed(); });
    LeadToAlbum(popup);
}

void AllPuzzlesViewHistoryState::OnThumbnailClicked(int puzzleIndex) {
    context.PuzzleIndexToGoTo = puzzleIndex;
    if (const auto theme = JigsawHelper::TryGetThemeDetailsFromSet(context.PuzzleName))
        LogPictureViewed(theme->Identifier, context.PuzzleName, puzzleIndex);
    TransitionTo(COMPLETED_PUZZLE_VIEW);
}

void AllPuzzlesViewHistoryState::Exit(PopupStateType) {
    popup.SetCloseAction(nullptr);
    Hide(popup.allPuzzlesViewHistoryParent);
}

void AllPuzzlesViewHistoryState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    popup.SetupCurrentTheme();
    TransitionTo(ALL_PUZZLES_VIEW);
}

// ---- One picture ----

void CompletedPuzzleViewState::Enter(PopupStateType previous) {
    isOfThisWeek_ = previous == ALL_PUZZLES_VIEW;
    Hide(popup.grandPrizePanel, popup.closeButton);
    popup.EnableViewTimelineButton();
    popup.allPuzzlesButton->Show(false);
    popup.AnimateInCompleteScreen([this, quiet = InputLock()] { SetupButtons(); });
    SetupUI();
}

void CompletedPuzzleViewState::SetupUI() {
    const PuzzleThemePack& pack = *context.ThemePackToShow;
    const JigsawLook look(pack.theme);
    List<CompletePuzzlePageData> pages;
    for (const Shared<PuzzleItem>& puzzle : pack.content.Puzzle)
        if (context.HasCompletedAllPuzzle || pages.Count() < context.CurrentPuzzleIndex - 1)
            pages.Add({puzzle, look.PuzzleBG, look.PuzzleFrame});
    popup.completedPuzzleParent->TotalPackCount = pages.Count();
    popup.completedPuzzleParent->Init(std::move(pages), context.PuzzleIndexToGoTo);
}

void CompletedPuzzleViewState::SetupButtons() {
    popup.allPuzzlesButton->Init([this] { TransitionTo(isOfThisWeek_ ? ALL_PUZZLES_VIEW : ALL_PUZZLES_VIEW_HISTORY); });
    popup.completedPuzzleParent->CloseButton->Tap.Add(&popup, [this] { OnBackButtonPressed(); });
    LeadToAlbum(popup);
}

void CompletedPuzzleViewState::Exit(PopupStateType) {
    popup.AnimateOutCompleteScreen();
    popup.completedPuzzleParent->CloseButton->Tap.Clear();
}

void CompletedPuzzleViewState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    if (isOfThisWeek_) return popup.ClosePopup();
    popup.SetupCurrentTheme();
    TransitionTo(ALL_PUZZLES_VIEW);
}
