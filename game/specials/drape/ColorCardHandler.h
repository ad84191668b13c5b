#pragma once

#include "engine/scene/Component.h"

class Animator;

// The cloth over a card: it falls over the card, moves in the wind, and flies off.
class ColorCardHandler : public Component {
public:
    Ref<Animator> skeleton = InScene("skeleton");
    int cardType = 0;  // one less than its ColorCardTypes

    void DisableColorCard();

private:
    void OnEnable() override;
};
