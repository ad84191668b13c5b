#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> GameManager::ScrollAnim(float /*distance*/) {
    NotBuiltYet();
    co_return;
}
