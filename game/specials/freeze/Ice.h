#pragma once

#include "game/cards/Special.h"

// Ice around a card, which can't be played until a fire card has thawed it. The ice forms when the card lies open.
class Ice : public Special {
public:
    bool isFireCardAnimation = false;  // its fire card is on the way
    Ref<SceneObject> CloneFreezeCard;  // the block, once it forms

    bool IsInSight() const;
    // The waste card burns down with it.
    void UnFreezeCard(std::function<void()> action);

private:
    void OnTurnsUp() override;
    void OnFaceUp() override;
    void OnTurnsDown() override;
    bool TakesTap() override;

    Task<> FreezeCardAnim();
    void DisableFreezeCard() { SceneObject::Destroy(CloneFreezeCard); }
};
