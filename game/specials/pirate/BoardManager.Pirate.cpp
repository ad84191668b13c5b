#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> BoardManager::PirateCards() {
    NotBuiltYet();
    co_return;
}

void BoardManager::ActivatPirateCardsActionInvoke() { NotBuiltYet(); }

void BoardManager::CheckAndStartPirateCards() { NotBuiltYet(); }
