#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/Ask.h"

ENLIST(Ask::IsDaviPuzzleLevel, DaviDailyPuzzleController::IsDaviPuzzleLevel);
ENLIST(Ask::IsDaviPuzzleOpen, [] { return bool(DaviDailyPuzzleController::Instance); });
