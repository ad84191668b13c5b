#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Card;
class Image;

// A balloon of the basket, with its card.
class BalloonView : public Component {
public:
    Ref<Card> Card1 = InScene("Card1");  // shown in the balloon
    Ref<Card> Card2 = InScene("Card2");  // its twin, which is played
    Ref<SceneObject> Card2Parent = InScene("Card2Parent");
    Ref<Image> BalloonImage = InScene("BalloonImage");
    Event<Ref<BalloonView>> OnCardClicked;
    Running Bursting;

    void SetIndex(int index);  // also gives the cards a value, for now
    void CopyCard();
    void FlipCard();
    void OnCardButtonClicked() { OnCardClicked(this); }
};
