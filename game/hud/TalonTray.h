#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Image;

// The tray at the bottom in which the talon lies. It grows and shrinks with it.
class TalonTray : public Component {
public:
    static inline Ref<TalonTray> Instance;

    void LevelStart();  // the level scene calls it

    Ref<SceneObject> DeckDisplay = Maybe("DeckDisplay");
    Ref<Image> TalonBG = Maybe("TalonBG");
    void DeckResize(int count);

    Unrest::Phase IsPlusFiveCardsAdding{"IsPlusFiveCardsAdding", Unrest::Release | Unrest::Buttons};  // the talon gets more cards
    static bool AreExtraCardsComing();                                                                // those, or a streak reward

private:
    void OnCreate() override { Instance = this; }

    Tween resizing_;
};
