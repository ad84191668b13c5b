#pragma once

#include "game/cards/Special.h"

// A plus card can't be played: once nothing covers it, it turns into so many talon cards.
class Plus : public Special {
public:
    static inline Unrest::Kind IsPlusCardAnimating{"IsPlusCardAnimating",
                                                   Unrest::Play | Unrest::Release | Unrest::Blast | Unrest::Buttons};

    int Plus_Card_Value = 0;
    static void Set_Card_As_Plus_Card(Card& card, int value);
    void RemoveCardAsPlusCard();

    // When this card goes, a plus card turns up.
    static bool CheckForDependedPlusCards(const Card& card);
    // None may stay: not from the deal, nor after an undo.
    static void SendOpenPlusCards();

private:
    void OnTurnsUp() override;
    void OnInView() override;
    bool TakesTap() override { return true; }

    void LogPlusCardRevealed() const;
    Task<> AddPlusCardsIn();
    void Add_Plus_Cards_In_Deck();
};
