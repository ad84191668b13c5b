#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> BoardManager::LockCards() {
    NotBuiltYet();
    co_return;
}
