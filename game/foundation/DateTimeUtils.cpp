#include "game/foundation/DateTimeUtils.h"

#include "game/foundation/EventClock.h"
#include "game/foundation/Extends.h"

namespace DateTimeUtils {

static DateTime FirstOfMonth(DateTime time) { return time.Date().AddDays(1 - time.Day()); }

DateTime ReadTimestamp(std::string_view binaryTimestamp, DateTime defaultValue) {
    const int64_t binary = Extends::LongConversion(binaryTimestamp);
    return binary == 0 ? defaultValue : DateTime::FromBinary(binary).value_or(defaultValue);
}

DateTime StartTimestampOfCurrentMonth() { return FirstOfMonth(DateTime::Now()); }
DateTime LastTimestampOfCurrentMonth() { return FirstOfMonth(EventClock::Now()).AddMonths(1) - TimeSpan(1); }

}
