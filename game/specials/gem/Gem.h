#pragma once

#include "game/cards/Special.h"

class GemCard;
class Shield;

// A gem on a card: when the card leaves the table, the gem flies into the shield that it belongs to.
class Gem : public Special {
public:
    static inline Unrest::Kind isGemCollectAnimationStart{"isGemCollectAnimationStart",
                                                          Unrest::Play | Unrest::Undo | Unrest::Blast};

    Ref<GemCard> gemCard;

    static void SetUpGemCard(Card& card, int shieldIndex);
    void EnableGemsCard();  // also on a cloth
    void CollectGem();      // it stays where it is when the shield has no room left
    Task<> LeaveShield();   // its card is put back

private:
    void OnFaceDown() override;
    void OnDestroy() override;

    Ref<Shield> ItsShield() const;
    static Task<> FlyGem(Ref<GemCard> view, Ref<Shield> shield, int index);
};
