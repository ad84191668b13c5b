#include "game/events/jigsaw/popup/PlayStates.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/popup/AllPuzzleButton.h"
#include "game/events/jigsaw/popup/AllPuzzlesThumbnails.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/JigsawRewardView.h"
#include "game/events/jigsaw/popup/PuzzlePlay.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"

using namespace JigsawScreens;
using enum PopupStateType;

// ---- Playing ----

void PuzzlePlayState::Enter(PopupStateType previous) {
    isPuzzleComplete = false;
    ToggleVisibilityOfRequiredElements();
    SetupButtons();
    popup.puzzlePlay->Init(Jigsaw().GetCurrentPuzzleContent(), Jigsaw().GetCurrentPuzzleDetails(),
                           Jigsaw().GetCurrentPuzzleProgress(), [this] { OnPuzzleComplete(); });
    popup.AnimateInPlayScreen(previous != PUZZLE_PLAY && previous != HOW_TO_PLAY, [this] {
        context.StartRoutine(popup.puzzlePlay->ResumeFinalRevealIfApplicable());
        popup.ShowProgress(Jigsaw().GetCurrentPuzzleIndex() - 1);
    });
}

void PuzzlePlayState::ToggleVisibilityOfRequiredElements() {
    Hide(popup.allPuzzlesThumbnails, popup.allPuzzlesCompleteText);
    Show(popup.puzzlePlay);
    Show(popup.grandPrizePanel);
    Show(popup.timerHeaderBgImage);
    Show(popup.pieceTokenHUD);
    Show(popup.htpInfoButton);
    Show(popup.closeButton);
    popup.allPuzzlesButton->Show(false);
    popup.EnableViewTimelineButton();
}

void PuzzlePlayState::SetupButtons() {
    popup.SetCloseAction([this] { OnBackButtonPressed(); });
    popup.allPuzzlesButton->Init([this] { TransitionTo(ALL_PUZZLES_VIEW); });
    popup.viewAlbumTimelineButton->Init([this] { popup.TransitionToAlbumTimelineState(); });
}

void PuzzlePlayState::OnPuzzleComplete() {
    isPuzzleComplete = true;
    TransitionTo(PUZZLE_COMPLETE);
}

void PuzzlePlayState::Exit(PopupStateType next) {
    const bool boardStays = isPuzzleComplete || next == PUZZLE_PLAY || next == HOW_TO_PLAY || next == LAST_CHANCE;
    if (boardStays) return;
    popup.AnimateOutPlayScreen(next != FTUE_PREP);
    popup.SetCloseAction(nullptr);
}

void PuzzlePlayState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    popup.ClosePopup();
}

void LastChanceState::Enter(PopupStateType previous) {
    PuzzlePlayState::Enter(previous);
    Show(popup.lastChanceObject);
}

void LastChanceState::Exit(PopupStateType next) {
    PuzzlePlayState::Exit(next);
    Hide(popup.lastChanceObject);
}

// ---- Complete ----

void PuzzleCompleteState::Enter(PopupStateType) {
    Hide(popup.closeButton, popup.htpInfoButton);
    popup.DisableViewTimelineButton();
    popup.allPuzzlesButton->Hide(false);
    popup.ShowProgress(Jigsaw().GetCurrentPuzzleIndex());
    context.StartRoutine(ShowTapToContinue());
    LogPuzzleComplete(Jigsaw().GetCurrentPuzzleIndex());
    popup.tapToContinueButton->Tap.Clear();
    popup.tapToContinueButton->Tap.Add(&popup, [this] { OnTapToContinue(); });
}

Task<> PuzzleCompleteState::ShowTapToContinue() {
    co_await InputLock::For(2);
    Show(popup.tapToContinueObject);
    FadeTo(popup.tapToContinueObject, 1, 0.3).From(0.0f);
}

void PuzzleCompleteState::OnTapToContinue() {
    Closing::Click();
    popup.puzzlePlay->HideRewardsInPanel();
    if (Jigsaw().GetCurrentPuzzleIndex() < Constants::Size::JIGSAW_PUZZLES_TO_WIN) return TransitionTo(REWARD_SCREEN);
    Hide(popup.tapToContinueObject);
    Jigsaw().CloseJigsawEventPopup(true);
    Jigsaw().OpenGrandPrizePopup();
}

void PuzzleCompleteState::Exit(PopupStateType) { Hide(popup.tapToContinueObject); }

void PuzzleCompleteState::LogPuzzleComplete(int puzzleOrder) {
    const std::string week = Jigsaw().GetBundleNameFromServerData();
    const int place = JigsawHelper::TryGetIndexOfSetInTheme(week);
    if (place < 0) return;
    const JigsawPuzzleEvent& event = *Jigsaw().GetJigsawEvent();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::EVENT,
                                   {.kingdom = Constants::AnalyticsConstants::Home::MILESTONE_COMPLETE,
                                    .phylum = event.Id,
                                    .analyticsClass = Jigsaw().GetCurrentThemeIdentifier(),
                                    .order = EventAnalytics::GetEventCycleCountInfo(event),
                                    .family = Jigsaw().GetCurrentEventStartTime(),
                                    .value = puzzleOrder,
                                    .value2 = static_cast<float>(place),
                                    .value3 = week});
}

// ---- The reward ----

void RewardScreenState::Enter(PopupStateType) {
    popup.allPuzzlesThumbnails->Init(nullptr, nullptr);
    context.StartRoutine(ShowJigsawRewardScreen());
}

Task<> RewardScreenState::ShowJigsawRewardScreen() {
    const InputLock quiet;
    const int finished = Jigsaw().GetCurrentPuzzleIndex();
    co_await popup.jigsawRewardView->ShowRewardScreen(popup.pieceTokenHUD);
    popup.AnimateOutPlayScreen(true, [this, finished, quiet] { UnlockNext(finished); });
}

void RewardScreenState::UnlockNext(int finishedPuzzle) {
    popup.allPuzzlesThumbnails->Show(finishedPuzzle);
    popup.allPuzzlesThumbnails->CompleteCurrentPuzzleAndUnlockNext();
    TransitionTo(ALL_PUZZLES_VIEW);
}
