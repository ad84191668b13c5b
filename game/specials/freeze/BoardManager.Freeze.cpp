#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::FreezeCards() { NotBuiltYet(); }

Task<> BoardManager::FreezeCarAnimStart(float /*WaitForTime*/) {
    NotBuiltYet();
    co_return;
}

void BoardManager::SetFireCard(int /*NumberOfCards*/) { NotBuiltYet(); }

bool BoardManager::isAllCardFire() const { return NotBuiltYet(); }

Task<> BoardManager::CheckAndUnlockFreezeCard() {
    NotBuiltYet();
    co_return;
}

void BoardManager::FreezeCardUndo() { NotBuiltYet(); }
