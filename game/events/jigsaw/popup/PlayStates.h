#pragma once

#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

// A puzzle's way from its first piece to its reward.

// The board, on which tokens are spent
class PuzzlePlayState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    void ToggleVisibilityOfRequiredElements();
    void SetupButtons();
    void OnPuzzleComplete();

    bool isPuzzleComplete = false;
};

// The same, after the week's time has run out
class LastChanceState : public PuzzlePlayState {
public:
    using PuzzlePlayState::PuzzlePlayState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
};

// The whole picture, until the player taps
class PuzzleCompleteState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;

private:
    Task<> ShowTapToContinue();
    void OnTapToContinue();
    static void LogPuzzleComplete(int puzzleOrder);
};

// The reward of one of the first five, and then the next one's lock opens
class RewardScreenState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;

private:
    Task<> ShowJigsawRewardScreen();
    void UnlockNext(int finishedPuzzle);
};
