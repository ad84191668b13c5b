#include "game/events/IEventUserProgress.h"

#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Time.h"

namespace {

DateTime Read(const std::string& text) {
    return DateTime::Parse(text, Constants::Time::Format::DATE_TIME).value_or(DateTime::Min);
}

}

DateTime IEventUserProgress::JoinTime() const { return Read(_JoinTimeString); }
void IEventUserProgress::SetJoinTime(DateTime time) { _JoinTimeString = time.ToText(Constants::Time::Format::DATE_TIME); }

// No end, or one that can't be read, is the least time: long over.
bool IEventUserProgress::IsEventTimeOver() const { return EventClock::UtcNow() > Read(EventEndTimeInUTCString); }

TimeSpan IEventUserProgress::TimeLeft() const { return std::max(EndTime() - EventClock::UtcNow(), TimeSpan()); }

DateTime IEventUserProgress::EndTime() const { return Read(EventEndTimeInUTCString); }
void IEventUserProgress::SetEndTime(DateTime time) { EventEndTimeInUTCString = time.ToText(Constants::Time::Format::DATE_TIME); }
