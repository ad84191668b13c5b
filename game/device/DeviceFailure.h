#pragma once

#include "game/analytics/EventProperties.h"

// Tells the developers of the exception that is being handled, and gives what it told them. Some reports have their time in
// `order`, some in `family`.
enum class TimeIn { Order, Family };
EventProperties ReportDeviceFailure(const char* operation, TimeIn timeIn = TimeIn::Order);
