#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/album/AlbumTimelineState.h"
#include "game/events/jigsaw/popup/BrowsingStates.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/PlayStates.h"
#include "game/events/jigsaw/popup/TutorialStates.h"
#include "game/screens/Closing.h"

using enum PopupStateType;

Running JigsawPopupContext::StartRoutine(Task<> routine) { return Popup.IsOn() ? Popup.Run(std::move(routine)) : Running(); }

void BasePopupState::OnBackButtonPressed() { Closing::Click(); }
void BasePopupState::TransitionTo(PopupStateType state) { popup.TransitionToState(state); }

void JigsawPopupStateMachine::Initialize(JigsawPopupContext& context) {
    using std::make_shared;
    states[PUZZLE_PLAY] = make_shared<PuzzlePlayState>(context);
    states[PUZZLE_COMPLETE] = make_shared<PuzzleCompleteState>(context);
    states[ALL_PUZZLES_VIEW] = make_shared<AllPuzzlesViewState>(context);
    states[COMPLETED_PUZZLE_VIEW] = make_shared<CompletedPuzzleViewState>(context);
    states[REWARD_SCREEN] = make_shared<RewardScreenState>(context);
    states[HOW_TO_PLAY] = make_shared<HowToPlayState>(context);
    states[FTUE_PREP] = make_shared<FTUEPrepState>(context);
    states[FTUE] = make_shared<FTUEState>(context);
    states[ALBUM_TIMELINE] = make_shared<AlbumTimelineState>(context);
    states[LAST_CHANCE] = make_shared<LastChanceState>(context);
    states[ALL_PUZZLES_VIEW_HISTORY] = make_shared<AllPuzzlesViewHistoryState>(context);
}

// The widgets go with the popup, so the last state has nothing to put away.
void JigsawPopupStateMachine::Cleanup() {
    currentState = nullptr;
    currentType_ = PUZZLE_PLAY;
    states.clear();
}

PopupStateType JigsawPopupStateMachine::DetermineInitialState() {
    const Ref<JigsawEventController>& jigsaw = JigsawEventController::Instance;
    return jigsaw && jigsaw->HasCompletedAllPuzzles() ? ALL_PUZZLES_VIEW : PUZZLE_PLAY;
}

void JigsawPopupStateMachine::TransitionTo(PopupStateType type, bool isInitialTransition) try {
    const bool isThere = currentState && currentType_ == type && !isInitialTransition;
    if (isTransitioning || isThere || !states.contains(type)) return;
    const Hold transitioning(isTransitioning);
    if (currentState) currentState->Exit(type);
    currentState = states[type].get();
    currentState->Enter(std::exchange(currentType_, type));
} catch (...) {
    AnalyticsSDK::LogException("JigsawPopupStateMachine.TransitionTo." + NameOf(type));
}

void JigsawPopupStateMachine::OnBackButtonPressed() try {
    if (currentState) currentState->OnBackButtonPressed();
} catch (...) {
    AnalyticsSDK::LogException("JigsawPopupStateMachine.OnBackButtonPressed");
}
