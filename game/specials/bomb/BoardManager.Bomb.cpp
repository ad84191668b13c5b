#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"

static bool ShowsBomb(const Card& card) { return card.Object().IsActive() && card.Bomb && card.Bomb->IsActive(); }

void BoardManager::AddAllTurnBasedBombCardsBombsToList() {
    List<Ref<Card>>& bombs = GameManager::Instance->BombCardsInGame = Map_Cards;
    bombs.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive() || !card->IsBombCard; });
}

void BoardManager::ActivateBombCardsActionInvoke() {
    for (const Ref<Card>& card : Map_Cards)
        if (ShowsBomb(*card) && card->ActivateBombCard) std::exchange(card->ActivateBombCard, nullptr)();
}

void BoardManager::CheckIsBombCardIsActive() {
    IsBombCardActiveInMap = std::ranges::any_of(Map_Cards, [](const Ref<Card>& card) {
        return card->IsBombCard && ShowsBomb(*card) && !card->Is_Folded && !card->IsOutsideOfViewArea;
    });
}
