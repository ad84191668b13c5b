#pragma once

#include "engine/data/Shared.h"
#include "game/experiments/DevoreVariableValue.h"

// Whether ads come from the second network.
namespace DevoreExperimentHelper {

bool IsDevoreEnabled();
Shared<DevoreVariableValue> GetDevoreValue();

}
