#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> BoardManager::CheckAndTriggerBooster() {
    NotBuiltYet();
    co_return;
}

Task<> BoardManager::OnBoosterAnimationComplete() {
    NotBuiltYet();
    co_return;
}

void BoardManager::NoteSelectedBoosters() { NotBuiltYet(); }
