#pragma once

#include <string>

#include "game/analytics/AnalyticsSDK.h"

// What the queue tells the developers of its work.
namespace AutoOpenReport {

template <class... Properties>
void Send(std::string_view event, Properties&&... properties) {
    AnalyticsSDK::LogActivityEvent(event, AnalyticsSDK::GetProperties(std::forward<Properties>(properties)...));
}

}
