#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::MirrorCards() { NotBuiltYet(); }

void BoardManager::DrawChangeMirrorCards() { NotBuiltYet(); }
