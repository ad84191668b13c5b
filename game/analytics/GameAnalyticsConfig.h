#pragma once

#include "engine/data/NotBuiltYet.h"

// Tells the store's own analytics.
namespace GameAnalyticsConfig {

inline void LogActivityEvent(const char* /*eventName*/) { NotBuiltYet(); }

}
