#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/time/Task.h"

// Loads the pictures of this month's pass.
namespace MonthlyPassThemeManager {

inline std::string GetCurrentPassName() { return NotBuiltYet(); }

inline Task<> Init() {
    NotBuiltYet();
    co_return;
}

}
