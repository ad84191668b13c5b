#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/time/Task.h"

// Loads the pictures of this month's pass.
namespace MonthlyPassThemeManager {

inline Task<> Init() {
    NotBuiltYet();
    co_return;
}

}
