#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/attempt/GameStateData.h"

struct CloudPatchData;

// Keeps an interrupted level, so that the player finds it as it was.
namespace GameStateManager {

inline Shared<GameStateData> GetData() { return NotBuiltYet(); }
inline void ResetLevelBlocker() { NotBuiltYet(); }
inline void AddLevelBlocker(LevelBlocker) { NotBuiltYet(); }
inline void UpdateBallonBasketState(BallonBasketState) { NotBuiltYet(); }
inline bool IsGameStateValid() { return NotBuiltYet(); }
inline void SetTrainSegment(int) { NotBuiltYet(); }
inline void SetIsSegmentLoaded(int) { NotBuiltYet(); }
inline void SetNumberOfTracksCollectedForTrainSegment(int) { NotBuiltYet(); }
inline void SetIsLevelLoaded(int) { NotBuiltYet(); }
inline void SetRestoreCount(int) { NotBuiltYet(); }
inline void SetWildRushRewardGiven(int) { NotBuiltYet(); }
inline void SetNonMatchCardsCount(int) { NotBuiltYet(); }
inline void SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(int) { NotBuiltYet(); }
inline void AddStreakItem(int) { NotBuiltYet(); }
inline void SetStreak(const StreakInfo&) { NotBuiltYet(); }
inline void RemoveLastHeadCard() { NotBuiltYet(); }
// A copy from before a change that takes several steps
inline void CleanupGameStateClone(const char* /*type*/) { NotBuiltYet(); }
inline void ConfigureKiteBlockerData(const List<CloudPatchData>&) { NotBuiltYet(); }

}
