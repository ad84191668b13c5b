#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"

ENLIST(UnbiasedTime::TimersShown,
       [] { return ZerirarCastleGameManager::Instance && ZerirarCastleGameManager::Instance->ShouldShowTimer; });
