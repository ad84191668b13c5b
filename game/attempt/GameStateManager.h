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
inline void ConfigureKiteBlockerData(const List<CloudPatchData>&) { NotBuiltYet(); }

}
