/*
 * Turns the exception being handled into an analytics event, so it belongs inside a catch block.
 */
#include "game/device/DeviceFailure.h"

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

EventProperties ReportDeviceFailure(const char* operation, TimeIn timeIn) {
    // The time overwrites the empty `order` only for TimeIn::Order.
    EventProperties report = {.kingdom = operation, .phylum = "Exception", .analyticsClass = MessageOf(), .order = ""};
    (timeIn == TimeIn::Order ? report.order : report.family) = AnalyticsSDK::NowText();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, report);
    return report;
}
