#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> GameManager::ColorCardClickAnim_WithHeadCard(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}

void GameManager::SetObstacleAfterRemoveColorCard(Ref<Card> /*card*/) { NotBuiltYet(); }
