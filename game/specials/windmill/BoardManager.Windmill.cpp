#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::AddWindMillBooster() { NotBuiltYet(); }

void BoardManager::ActivateWindCard() { NotBuiltYet(); }
