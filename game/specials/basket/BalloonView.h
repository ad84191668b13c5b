#pragma once

#include "engine/scene/Component.h"

class Card;

// A balloon of the basket, with its card.
class BalloonView : public Component {
public:
    Ref<Card> Card1 = InScene("Card1");  // shown in the balloon
};
