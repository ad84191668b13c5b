#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::ShakeActiveMirrorCards() { NotBuiltYet(); }
