#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::PirateCardStop() { NotBuiltYet(); }

void GameManager::PirateCardStart() { NotBuiltYet(); }
