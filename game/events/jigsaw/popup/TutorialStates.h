#pragma once

#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

// How a week opens: a look at the album if there is a reason, the gift of tokens, the rules the very first time, and the first
// piece under a hand.

// Up to the gift
class FTUEPrepState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;

private:
    Task<> Introduce();
    Task<> LoadData();
    Task<> ShowAlbum();
    Task<> Start2StepFTUE();
};

// The rules, also whenever the player asks for them
class HowToPlayState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    PopupStateType previousState = PopupStateType::PUZZLE_PLAY;
};

// The board comes in
class FTUEState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;

private:
    Task<> ShowPuzzleHighlight();
};
