#pragma once

#include "engine/scene/Component.h"

class Animator;
class PlayOnOptions;

// The short form of the offer to play on: only the buttons, without what giving up would cost.
class PlayOnPopup : public Component {
public:
    Ref<PlayOnOptions> Options = InScene("Options");
    Ref<Animator> FTUETextAnimator = InScene("FTUEPLayTip");

    void EnableOptions(bool isAdAvailable);
    void PlayTextAnimation();
};
