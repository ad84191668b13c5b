#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::GemsAndGemBlockerCards() { NotBuiltYet(); }

void BoardManager::RestoreShields(const GameStateData& /*saved*/) { NotBuiltYet(); }
