#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::KiteAndCloudFlyOffManager(Ref<Card> /*card*/) { NotBuiltYet(); }
