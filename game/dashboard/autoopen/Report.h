#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "game/analytics/AnalyticsSDK.h"

// What the queue tells the developers of its work.
namespace AutoOpenReport {

inline std::string Now() { return std::to_string(DateTime::UtcNow().ToUnixMilliseconds()); }

template <class... Properties>
void Send(std::string_view event, Properties&&... properties) {
    AnalyticsSDK::LogActivityEvent(event, AnalyticsSDK::GetProperties(std::forward<Properties>(properties)...));
}

}
