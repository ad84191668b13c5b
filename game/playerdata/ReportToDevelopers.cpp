#include "game/playerdata/ReportToDevelopers.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/foundation/constants/AnalyticsEvents.h"

void ReportToDevelopers(const std::string& where, const std::exception& problem) {
    const EventProperties properties = AnalyticsSDK::GetProperties(where, "Exception", problem.what(), AnalyticsSDK::NowText());
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, properties);
    GameAnalyticsConfig::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, properties);
}
