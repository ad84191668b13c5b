#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"

static bool ShowsPirate(const Card& card) { return card.Object().IsActive() && card.PirateCard && card.PirateCard->IsActive(); }

// All at once: the cards of an interrupted level turn face up in this very frame.
void BoardManager::PirateCards() {
    for (int slot : LevelMapData::Instance->map.data->PirateCard) Initial_Map_Cards[slot]->isPirateCard = true;
}

void BoardManager::ActivatPirateCardsActionInvoke() {
    for (const Ref<Card>& card : Map_Cards)
        if (ShowsPirate(*card) && card->ActivatePirateCard) std::exchange(card->ActivatePirateCard, nullptr)();
}

void BoardManager::CheckAndStartPirateCards() {
    for (const Ref<Card>& card : Map_Cards)
        if (ShowsPirate(*card)) card->StartPirate();
}

// The windmill is worth nothing to a pirate, and without its fire a frozen card could never be played.
int BoardManager::PlaceOfPirateLoot() const {
    return Deck_Cards.IndexWhere([](const Ref<Card>& card) { return !card->Is(Tool); });
}
