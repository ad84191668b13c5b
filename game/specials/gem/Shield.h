#pragma once

#include "game/cards/ShielType.h"
#include "game/cards/Special.h"

class GemCard;

// A wooden card with a shield, which holds until gems fill all of its slots. It has no back: it lies open under other cards too.
class Shield : public Special {
public:
    static inline Unrest::Kind isShieldAnimationRunning{"isShieldAnimationRunning", Unrest::Play | Unrest::Blast};

    Ref<GemCard> gemCard;

    static void SetUpShield(Card& card, ShielType type);
    void EnableGemsBlockerCard();
    void LoseCover();                // which makes it count as open, whatever else still covers it
    int GetGemPosOnBlocker() const;  // the first slot that is neither filled nor awaited, or -1

    static Task<> CheckAndUnlockShield(Ref<Shield> shield);  // it is full
    // What a resumed level had already collected
    static void RestoreShields();

private:
    void OnTurnsDown() override { card->Is_Revealed = false; }  // it lies as it did before, and a gust leaves it alone
    void OnDestroy() override;

    void CheckAndUnlockBlockerCard();
    void ReleaseShieldCard();
    void CollectGemsWithoutAnimation(int count);
};
