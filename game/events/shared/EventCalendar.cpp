#include "game/events/shared/EventCalendar.h"

#include <stdexcept>

#include "game/events/IEventUserProgress.h"

DateTime EventCalendar::ReadStart(const std::string& date, const std::string& time) {
    const std::string text = date + " " + time;
    if (const auto start = DateTime::Parse(text, "yyyy-MM-dd HH:mm")) return *start;
    throw std::invalid_argument("'" + text + "' is no date and time");
}

DateTime EventCalendar::InUtc(DateTime wallClock, TimeZoneType zone) {
    return zone == TimeZoneType::UTC ? wallClock.As(DateTime::Kind::Utc) : wallClock.As(DateTime::Kind::Local).ToUtc();
}

bool EventCalendar::IsOpen(const IEvent& event) {
    const Shared<IEventUserProgress>& run = event.UserProgress;
    return run && run->IsEventStarted ? !run->IsEventTimeOver() : event.RemainingPlayableEventTime() > TimeSpan();
}
