/*
 * Logs a failed pool operation as an analytics event with its name, a message and the time, so
 * that the caller can carry on.
 */
#include "game/foundation/pools/PoolReport.h"

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

void ReportPoolFailure(const char* operation) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = operation, .phylum = "Exception", .analyticsClass = MessageOf(), .family = AnalyticsSDK::NowText()});
}
