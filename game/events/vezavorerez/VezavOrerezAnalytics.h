#pragma once

#include "game/analytics/AnalyticsSDK.h"

// Level events, which have names of their own while the league is played.
namespace VezavOrerezAnalytics {

inline void LogActivityWithEocFallback(const char* eventName, const EventProperties& properties) {
    AnalyticsSDK::LogActivityEvent(eventName, properties);
}
inline void LogEconomyWithEocFallback(const char* eventName, const std::string& currency, const std::string& transaction,
                                      const EventProperties& properties) {
    AnalyticsSDK::LogEconomyEvent(eventName, currency, transaction, properties);
}

}
