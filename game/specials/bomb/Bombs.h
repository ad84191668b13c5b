#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Bomb;
class BombReviveConfimationManager;
class BombReviveManager;
class Card;

// The bombs of a table: each move counts them down, and one that runs out ends the attempt unless the player revives it.
class Bombs : public Component {
public:
    static inline Ref<Bombs> Instance;

    // A blast lasts until the attempt is lost or revived; the tap that set it off is the last.
    Unrest::Phase IsBombAnimationRunning{"IsBombAnimationRunning",
                                         Unrest::Play | Unrest::Release | Unrest::Offers | Unrest::Leaving};
    Unrest::Phase IsBombExplodeAnimationRunning{"IsBombExplodeAnimationRunning", Unrest::Taps};
    static inline Unrest::Kind IsBombCardMatchAnimRunning{"IsBombCardMatchAnimRunning",
                                                          Unrest::Play | Unrest::WasteCard | Unrest::Buttons};

    Ref<BombReviveManager> bombReviveManager = Maybe("BombRevive");
    Ref<BombReviveConfimationManager> bombReviveConfimationManager = Maybe("BombReviveConfirmation");
    Ref<SceneObject> BombBlastParticle = Maybe("BombBlastParticle"), BombDefuseParticle = Maybe("BombDefuseParticle");

    List<Ref<Bomb>> BombCardsInGame;
    void Deal(Ref<Card> card);
    bool isEligibleForRevive = false;
    Ref<Bomb> BombAtZero() const;
    bool IsBombCardActiveInMap() const;  // an open one is in view

    // 1 with each move and -1 with each that is taken back. A bomb that is just being played counts, but can't go off any more.
    void MoveNumberForTurnBasedBombCardUpdated(int by, Ref<Card> played);
    Task<> BombCardDiffuseAndMatchAnim(Ref<Bomb> bomb, int Streak);

    void CheckForBlast(Ref<Bomb> bomb, int ValueChange);
    Task<> BombBlastAnimRoutine(Ref<Bomb> bomb);
    Task<> OnReviveCancel(Ref<Bomb> bomb);
    void ReviveBombCard();
    Task<> DeckCardBombAnim(Ref<SceneObject> card);  // a talon card goes off

private:
    void OnCreate() override;
};
