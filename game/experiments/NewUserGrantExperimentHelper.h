#pragma once

#include "engine/data/Shared.h"
#include "game/experiments/NewUserGrantVariableValue.h"

// What a new player starts with, in place of what the remote config says.
namespace NewUserGrantExperimentHelper {

bool IsNewUserGrantEnabled();
Shared<NewUserGrantVariableValue> GetNewUserGrantValue();

}
