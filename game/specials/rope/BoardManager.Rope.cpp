#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::RopeGenerateData() { NotBuiltYet(); }

void BoardManager::FindHighestCardIndex() { NotBuiltYet(); }
