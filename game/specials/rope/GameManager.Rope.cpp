#include <algorithm>

#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/specials/rope/RopeManager.h"

bool GameManager::isBothRopeCardInMapCard(Ref<Card> card) {
    return card->ropeManager && std::ranges::all_of(card->ropeManager->Cards_script, &Card::IsOnTable);
}
