#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "game/experiments/NewUserGrantVariableValue.h"

namespace NewUserGrantExperimentHelper {

inline bool IsNewUserGrantEnabled() { return NotBuiltYet(); }
inline Shared<NewUserGrantVariableValue> GetNewUserGrantValue() { return NotBuiltYet(); }

}
