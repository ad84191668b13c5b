#pragma once

#include "engine/scene/Component.h"

class JumpingCard;

// Cards that jump across the screen while the player looks at the reward.
class CardsThatJump : public Component {
public:
    static inline Ref<CardsThatJump> Instance;

    void StartJumpingCards();  // again and again, until StopJumpingCards
    void StopJumpingCards() { jumping_.Stop(); }

private:
    void OnCreate() override { Instance = this; }

    void SpawnCard(const struct CardJump& jump, bool isToLeft);
    Task<> SpawnCards(bool isToLeft, int count);
    Task<> SpawnJumpingCards();

    Ref<JumpingCard> JumpingCards = InScene("JumpingCards");
    Ref<SceneObject> JumpingCardTarget = InScene("JumpingCardTarget");
    Running jumping_;
};
