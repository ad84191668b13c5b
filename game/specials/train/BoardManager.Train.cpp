#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

bool BoardManager::IsCurrentLevelTrainLevel() const { return NotBuiltYet(); }

bool BoardManager::IsCurrentTrainSegmentLast() const { return NotBuiltYet(); }

void BoardManager::StartNextTrainLevelSegment() { NotBuiltYet(); }

void BoardManager::LogLevelPrepForTrainTracks() { NotBuiltYet(); }
