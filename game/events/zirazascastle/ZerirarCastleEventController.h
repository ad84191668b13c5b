#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"

struct ZerirarCastleEventUserProgress;

// The rules of the climb through Ziraza's castle.
namespace ZerirarCastleEventController {

inline Shared<ZerirarCastleEventUserProgress> GetUserZerirarCastleEventProgress() { return NotBuiltYet(); }
inline void ResetStartPopupSessionState() { NotBuiltYet(); }
inline void UnsubscribeTimers() { NotBuiltYet(); }
inline int GetRewardCount() { return NotBuiltYet(); }
inline void SetEventUI() { NotBuiltYet(); }

}
