#pragma once

#include "engine/data/NotBuiltYet.h"

// The rules of the train race.
namespace TrainRaceLogic {

inline bool IsRaceActive() { return NotBuiltYet(); }

}
