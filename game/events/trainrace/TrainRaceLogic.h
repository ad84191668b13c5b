#pragma once

#include "engine/data/NotBuiltYet.h"

// The rules of the train race.
namespace TrainRaceLogic {

inline bool IsRaceActive() { return NotBuiltYet(); }
inline void OnLevelLose() { NotBuiltYet(); }
inline void OnLevelQuit() { NotBuiltYet(); }
inline void RestoreInLevelTicketBuffer(int /*buffer*/) { NotBuiltYet(); }

}
