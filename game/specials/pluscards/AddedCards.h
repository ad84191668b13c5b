#pragma once

#include "engine/scene/Component.h"

class Animator;
class Image;
class Text;

// Cards that the player buys, or gets for an ad: they come below all others of the talon.
class AddedCards : public Component {
public:
    static inline Ref<AddedCards> Instance;
    void AddCards(int Counts);  // whoever asks for them holds the play

private:
    void OnCreate() override { Instance = this; }

    Task<> Extra_5_Cards_Anim(int Counts);
    Task<> AddCardsInDeck(int numberOfCards);
    Task<> AddCardsInDeckOldAnimation(int numberOfCards);
    static void LogPlus5AddedToDeck();

    Ref<Image> Plus5Parent = InScene("Plus5Parent");  // the stack that they come from
    Ref<Text> Plus5RibbonText = InScene("Plus5RibbonText");
    Ref<Animator> Plus5RibbonAnimator = InScene("Plus5Parent");
};
