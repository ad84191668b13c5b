#pragma once

#include "game/cards/Special.h"

class PirateCardHandle;

// A pirate on a card: his time runs while the player could play, and when it is over he steals a card from the talon.
class Pirate : public Special {
public:
    Ref<::PirateCardHandle> PirateCardHandle;  // none until the card has lain open
    Running PirateRoutine;                     // from his entry until the card is played or covered

private:
    void OnFaceUp() override { UndoPirate(); }
    void OnTurnsDown() override { DisablePirateCard(); }
    void OnPlayed() override { DisablePirateCard(); }
    void OnPutBack() override { UndoPirate(); }

    void UndoPirate();
    void DisablePirateCard();

    Task<> PirateCardActivate();
    Task<> ActivePirateCard();      // his time runs
    Task<> OnPirateLoopComplete();  // he steals
    bool IsHeldUp() const;
};
