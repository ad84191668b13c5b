#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Shared.h"
#include "engine/time/Running.h"

class JigsawEventPopup;
struct PuzzleThemePack;

ENUM(PopupStateType, PUZZLE_PLAY, PUZZLE_COMPLETE, ALL_PUZZLES_VIEW, ALL_PUZZLES_VIEW_HISTORY, COMPLETED_PUZZLE_VIEW,
     REWARD_SCREEN, HOW_TO_PLAY, FTUE_PREP, FTUE, ALBUM_TIMELINE, LAST_CHANCE)

// What the popup's states share: its widgets, and what they hand to one another.
struct JigsawPopupContext {
    JigsawEventPopup& Popup;

    // The week whose finished pictures are looked at
    std::string PuzzleName;
    Shared<PuzzleThemePack> ThemePackToShow;
    int CurrentPuzzleIndex = 1;
    bool HasCompletedAllPuzzle = false;
    int PuzzleIndexToGoTo = 1;

    Running StartRoutine(Task<> routine);  // it ends when the popup is hidden, and doesn't start while it is
};

// One of the things that the jigsaw's popup can show. A move to another that is asked for within Enter or Exit is ignored.
class BasePopupState {
public:
    explicit BasePopupState(JigsawPopupContext& context) : context(context), popup(context.Popup) {}
    virtual ~BasePopupState() = default;

    virtual void Enter(PopupStateType previous) = 0;
    virtual void Exit(PopupStateType /*next*/) {}
    virtual void OnBackButtonPressed();  // only clicks

protected:
    void TransitionTo(PopupStateType state);

    JigsawPopupContext& context;
    JigsawEventPopup& popup;
};

// Which of them is shown.
class JigsawPopupStateMachine {
public:
    void Initialize(JigsawPopupContext& context);
    void Cleanup();

    PopupStateType CurrentStateType() const { return currentType_; }
    static PopupStateType DetermineInitialState();
    void DetermineAndTransitionToInitialState() { TransitionTo(DetermineInitialState(), true); }
    void TransitionTo(PopupStateType type, bool isInitialTransition = false);  // only an initial one enters the same state again
    void OnBackButtonPressed();

private:
    std::map<PopupStateType, std::shared_ptr<BasePopupState>> states;
    BasePopupState* currentState = nullptr;
    PopupStateType currentType_ = PopupStateType::PUZZLE_PLAY;
    bool isTransitioning = false;
};
