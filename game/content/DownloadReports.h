#pragma once

#include <cstdint>
#include <string>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

// What all downloads share when they tell the developers how it went.
namespace DownloadReports {

using AnalyticsSDK::Now, AnalyticsSDK::NowText;  // the text is also the id that ties the events of one download together

inline void DevEvent(const EventProperties& properties, bool isPriority = false) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT, properties, isPriority);
}
inline void DevException(const EventProperties& properties) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, properties);
}

}
