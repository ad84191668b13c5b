#pragma once

#include <functional>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class Particles;
struct BoardCard;

// The locks of a table: they come after the deal, open for the waste card, and blocker locks throw their leaves.
class Locks : public Component {
public:
    static inline Ref<Locks> Instance;

    static inline Unrest::Kind IsLockCardAnimating{"IsLockCardAnimating", Unrest::FirstMove};
    static inline Unrest::Kind IsBlockerLockCardAnimating{"IsBlockerLockCardAnimating", Unrest::FirstMove};
    static inline Unrest::Kind IsTrapCardAnimRunning{"IsTrapCardAnimRunning", Unrest::Play | Unrest::Taps};
    static inline Unrest::Kind IsOtherCardLocking{"IsOtherCardLocking", Unrest::Release | Unrest::Buttons};

    Ref<SceneObject> LockUnlockParticleTemplate = Maybe("LockUnlockParticleTemplate");
    Ref<Particles> BlueSparkles_PS = Maybe("BlueSparkles_PS"), Leaf_PS = Maybe("Leaf_PS");

    void Deal(Ref<Card> card, const BoardCard* record);
    Task<> LockCards();
    Task<> BlockerLockCards();

    // The waste card opens the lock, and is gone.
    Task<> CardUnlockAnim_WithHeadCard(Ref<Card> card);
    void Open(Ref<Card> card, const std::function<void()>& finishMove);  // a match does
    static void StandStill(Card& card);

    // With each move; with nothing left to lock, a blocker lock becomes a plain one.
    void CheckBlockerLockCard();
    Task<> LockOtherCard(List<Ref<Card>> cards, Ref<Card> blockCard);

private:
    void OnCreate() override;
    void BlockOtherCard(Ref<Card> blockCard);
};
