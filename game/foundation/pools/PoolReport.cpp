#include "game/foundation/pools/PoolReport.h"

#include <exception>

#include "engine/data/DateTime.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

void ReportPoolFailure(const char* operation) {
    std::string message;
    try {
        throw;
    } catch (const std::exception& failure) {
        message = failure.what();
    } catch (...) {
        message = "An error that is no exception";
    }
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   AnalyticsSDK::GetProperties(operation, "Exception", message, {},
                                                               std::to_string(DateTime::UtcNow().ToUnixMilliseconds())));
}
