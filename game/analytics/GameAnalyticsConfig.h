#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/analytics/EventProperties.h"

// Tells the store's own analytics.
namespace GameAnalyticsConfig {

inline void LogActivityEvent(const char* /*eventName*/, const EventProperties& /*properties*/ = {}) { NotBuiltYet(); }

}
