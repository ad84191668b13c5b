#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::Load_IncrementalCard_Data() { NotBuiltYet(); }
