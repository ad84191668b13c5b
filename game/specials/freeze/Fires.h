#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class Ice;

// The fire of a table: each card that freezes brings a fire card into the talon, and each one that is drawn thaws a card.
class Fires : public Component {
public:
    static inline Ref<Fires> Instance;

    static inline Unrest::Kind isFreezrCardAnimCallonce{"isFreezrCardAnimCallonce", Unrest::Play | Unrest::Taps | Unrest::Blast};
    static inline Unrest::Kind IsFireCardAnimRunning{"IsFireCardAnimRunning", Unrest::Play | Unrest::Taps | Unrest::Leaving};

    Ref<SceneObject> FreezeUnlockParticleTemplate = Maybe("FreezeUnlockParticleTemplate");

    List<Ref<Ice>> FlipFreezeCardList;  // waits for its fire
    void AwaitFire(Ref<Ice> ice);
    Task<> StartFreezeAnimation();  // cards that turn up together get their fire together
    Task<> FreezeCarAnimStart(float WaitForTime);
    void FreezeCardUndo();

    int FireCardIndex = 0;
    void SetFireCard(int NumberOfCards);
    bool isAllCardFire() const;

    // A drawn one has landed.
    Task<> CheckAndUnlockFreezeCard();

private:
    void OnCreate() override;

    Task<> BringFire(List<Ref<Ice>> frozen);
    Task<> AddFireCard(Ref<Card> card, int index);
    Task<> BurnOut();

    bool isFireSpent = false;  // the one on the waste pile already thaws its card
};
