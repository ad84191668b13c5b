#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::ColorCards() { NotBuiltYet(); }

void BoardManager::TintCards() { NotBuiltYet(); }

bool BoardManager::isCardIsColorCard(int /*index*/) const { return NotBuiltYet(); }
