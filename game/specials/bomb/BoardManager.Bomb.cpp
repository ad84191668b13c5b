#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::AddAllTurnBasedBombCardsBombsToList() { NotBuiltYet(); }

void BoardManager::ActivateBombCardsActionInvoke() { NotBuiltYet(); }

void BoardManager::CheckIsBombCardIsActive() { NotBuiltYet(); }
