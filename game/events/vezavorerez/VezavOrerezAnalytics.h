#pragma once

#include <string_view>

#include "engine/data/NotBuiltYet.h"
#include "game/analytics/AnalyticsSDK.h"

struct VezavOrerezEventUserProgress;

// Events of a level; while the player is in the league, they are reported for its round as well.
namespace VezavOrerezAnalytics {

inline void LogActivityWithEocFallback(std::string_view eventName, const EventProperties& properties) {
    AnalyticsSDK::LogActivityEvent(eventName, properties);
}
inline void LogEconomyWithEocFallback(std::string_view eventName, std::string_view currency, std::string_view transaction,
                                      const EventProperties& properties) {
    AnalyticsSDK::LogEconomyEvent(eventName, currency, transaction, properties);
}
inline void LogShieldDoober(const VezavOrerezEventUserProgress&, int /*shieldsThisRound*/, int /*cumulativeShields*/,
                            int /*roundNumberJustWon*/, int /*attemptNumber*/) {
    NotBuiltYet();
}

}
