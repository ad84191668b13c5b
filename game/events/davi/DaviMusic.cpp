#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"

ENLIST(AudioManager::IsDaviPuzzleLevel, [] { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); });
