#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

bool GameManager::isBothRopeCardInMapCard(Ref<Card> /*card*/) { return NotBuiltYet(); }
