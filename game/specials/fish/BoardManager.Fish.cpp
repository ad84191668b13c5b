#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> BoardManager::FishCards() {
    NotBuiltYet();
    co_return;
}
