#pragma once

#include <string>

#include "engine/scene/Component.h"

class Animator;
class Button;

// A player without moves: where levels cost a fee, a button beside the empty talon ends the level; else a banner leads to the
// offer to play on.
class OutOfMoves : public Component {
public:
    static inline Ref<OutOfMoves> Instance;

    // Whoever notices that the talon is empty calls it. The offer comes only once nothing moves, and if nothing can be played.
    void Show_End_Game_UI();
    void Hide_End_Game_UI();

    Ref<Button> End_Game_Btn = Maybe("End_Game_Btn");
    void OnGiveUp();
    void EndGame();

    Ref<SceneObject> OutOfCardsObject = Maybe("OutOfCardsObject");
    std::string currentRunningAnimation;  // of the banner
    bool ShouldShowOutOfMovesBanner = true;

private:
    void OnCreate() override { Instance = this; }

    Task<> GiveUpAnim();
    Task<> CheckForTalonAndMapCards();
    Task<> CheckAnimationCompletion(bool shouldComplete);
    void OnAnimationComplete();

    Ref<Animator> currentRunningAnimator;
    Running checkingMoves_;
};
