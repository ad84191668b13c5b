#pragma once

#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

// Looking at pictures.

// The six of this week
class AllPuzzlesViewState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    void ToggleVisibilityOfRequiredElements();
    void SetupButtons();
    void ModifyElementsForCompletedAllPuzzles();
};

// The six of a week that was chosen in the album
class AllPuzzlesViewHistoryState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    void OnThumbnailClicked(int puzzleIndex);
};

// The finished ones of either, large and one at a time
class CompletedPuzzleViewState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    void SetupUI();
    void SetupButtons();

    bool isOfThisWeek_ = true;
};
