#pragma once

#include "game/cards/FishCardType.h"
#include "game/cards/Special.h"

// A key or a door, which the code knows as a shark and a fish. Neither is ever played: once both lie open, the key flies onto the
// door, and they leave the table together.
class Fish : public Special {
public:
    static inline Unrest::Kind IsFishCardAnimation{"IsFishCardAnimation",  // a pair leaves
                                                   Unrest::Play | Unrest::Taps | Unrest::Undo | Unrest::Blast};
    static inline Unrest::Kind IsWaitingForLockAndKey{"IsWaitingForLockAndKey", Unrest::Play | Unrest::Undo};

    FishCardType fishCardType{};
    bool isFishAnimationRunning = false;  // it is leaving
    Ref<SceneObject> BlockerKeyObject;    // the key that is left when its card has faded above the door

    static void SetUpFishCard(Card& card, FishCardType type);
    void CheckFishCard(bool shouldShake);  // a key looks for a door, and a door for a key

private:
    void OnTurnsUp() override;
    void OnFaceUp() override { Run(CheckLockKeyUnlock()); }
    void OnInView() override { CheckFishCard(false); }
    bool TakesTap() override;
    std::string Face(bool isKnown) const override;

    bool IsReadyToPair() const;
    static Ref<Fish> FirstReady(FishCardType type);
    Task<> CheckLockKeyUnlock();

    static Task<> FishCardAnimation(Ref<Fish> shark, Ref<Fish> fish);
    Task<> Fish_Card_Anim(Vector3 targetpos, Vector3 targetrot);
    void SpawnUnlockedFishCard();
    static Task<> FishCardAnimationComplete(Ref<Fish> shark, Ref<Fish> fish);
    static Task<> RemoveFishCard(Ref<Fish> fish);
};
