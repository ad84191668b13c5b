#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/attempt/GameStateData.h"

struct CloudPatchData;

// Keeps an interrupted level, so that the player finds it as it was.
namespace GameStateManager {

inline bool IsSaveStateApplicable() { return NotBuiltYet(); }
inline Shared<GameStateData> GetData() { return NotBuiltYet(); }
inline void Initialize() { NotBuiltYet(); }
inline void SaveData() { NotBuiltYet(); }
inline void ResetSaveState(const char* /*reason*/) { NotBuiltYet(); }
// A copy, kept while several steps belong together. The kind is empty or "ROPE_ANIM".
inline void Clone(const char* /*type*/) { NotBuiltYet(); }
inline void CleanupGameStateClone(const char* /*type*/) { NotBuiltYet(); }

inline void SetMoveNumber(int) { NotBuiltYet(); }
inline void SetInvalidMoveCount(int) { NotBuiltYet(); }
inline void SetPowerUsedCount(int) { NotBuiltYet(); }
inline void SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(int) { NotBuiltYet(); }
inline void SetNonMatchCardsCount(int) { NotBuiltYet(); }
inline bool GetIsSegmentLoaded() { return NotBuiltYet(); }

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
inline void AddStreakItem(int) { NotBuiltYet(); }
inline void SetStreak(const StreakInfo&) { NotBuiltYet(); }
inline void RemoveLastHeadCard() { NotBuiltYet(); }
inline void ConfigureKiteBlockerData(const List<CloudPatchData>&) { NotBuiltYet(); }

}
