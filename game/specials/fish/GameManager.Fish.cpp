#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::CheckFishCard(Ref<Card> /*card*/, bool /*shouldShake*/) { NotBuiltYet(); }

Task<> GameManager::RemoveFishCard(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}
