#pragma once

#include <cstdint>
#include <vector>

#include "engine/time/Task.h"

// For devices that know single taps only: a buzz is played as a row of them.
namespace IOSHapticsManager {

Task<> BuildUpBuzzRoutine(float duration, int steps);
Task<> MultipleBuzzRoutine(std::vector<int64_t> timings, std::vector<int> amplitudes);

}
