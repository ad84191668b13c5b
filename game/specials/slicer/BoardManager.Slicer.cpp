#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::CrumpledPaper_Booster() { NotBuiltYet(); }

Task<> BoardManager::Crumpled_Anim(bool /*callPanda*/) {
    NotBuiltYet();
    co_return;
}
