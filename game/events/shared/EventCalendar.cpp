#include "game/events/shared/EventCalendar.h"

#include <stdexcept>

DateTime EventCalendar::ReadStart(const std::string& date, const std::string& time) {
    const std::string text = date + " " + time;
    if (const auto start = DateTime::Parse(text, "yyyy-MM-dd HH:mm")) return *start;
    throw std::invalid_argument("'" + text + "' is no date and time");
}

DateTime EventCalendar::InUtc(DateTime wallClock, TimeZoneType zone) {
    return zone == TimeZoneType::UTC ? wallClock.As(DateTime::Kind::Utc) : wallClock.As(DateTime::Kind::Local).ToUtc();
}
