#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::CollectGem(Ref<Card> /*GemCard*/) { NotBuiltYet(); }

bool GameManager::isAnyGemCollectInProcess() { return NotBuiltYet(); }
