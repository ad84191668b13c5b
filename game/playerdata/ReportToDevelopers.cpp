#include "game/playerdata/ReportToDevelopers.h"

#include "engine/data/DateTime.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

void ReportToDevelopers(const std::string& where, const std::exception& problem) {
    std::string now = std::to_string(DateTime::UtcNow().ToUnixMilliseconds());
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   AnalyticsSDK::GetProperties(where, "Exception", problem.what(), now));
}
