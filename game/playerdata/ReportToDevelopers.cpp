#include "game/playerdata/ReportToDevelopers.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/foundation/constants/AnalyticsEvents.h"

void ReportToDevelopers(const std::string& where, const std::exception& problem) {
    const EventProperties properties = {
        .kingdom = where, .phylum = "Exception", .analyticsClass = problem.what(), .order = AnalyticsSDK::NowText()};
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, properties);
    GameAnalyticsConfig::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, properties);
}
