#include "engine/data/NotBuiltYet.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"

bool BoardManager::IsCurrentLevelTrainLevel() const { return !LevelMapData::Instance->map.data->ExtraSegments.empty(); }

bool BoardManager::IsCurrentTrainSegmentLast() const {
    return IsCurrentLevelTrainLevel() && CurrentTrainSegment == LevelMapData::Instance->map.data->ExtraSegments.Count() + 1;
}

void BoardManager::StartNextTrainLevelSegment() { NotBuiltYet(); }

void BoardManager::LogLevelPrepForTrainTracks() { NotBuiltYet(); }
