#include "game/events/IEvent.h"

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/EventManager.h"
#include "game/events/EventVersionDetails.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/record/NewEventProgress.h"

void IEvent::SetUserProgress() { UserProgress = FirebaseData::GetEventUserProgress(Zadivavor::EventVersionDetails::Of(*this)); }
void IEvent::SetExistingUserProgress() { UserProgress = EventManager::StoredProgress(Id); }

void IEvent::BeginRun() const {
    Zadivavor::EventVersionDetails::Of(*this).WriteTo(*UserProgress);
    UserProgress->SetJoinTime(Now());
    UserProgress->EventStartTimeInUTCString = StartInUtc();
    UserProgress->EventEndTimeInUTCString = EndInUtc();
    UserProgress->IsEventStarted = true;
}

DateTime IEvent::Now() const { return StartTz == TimeZoneType::UTC ? EventClock::UtcNow() : EventClock::Now(); }

static TimeSpan Time(int minutes, int hours) {
    return minutes >= 1 ? TimeSpan::FromMinutes(minutes) : TimeSpan::FromHours(hours);
}

TimeSpan IEvent::Length() const { return Time(DurationInMins, Duration); }
TimeSpan IEvent::PlayableLength() const { return Time(PlayableDurationInMins, PlayableDuration); }

DateTime IEvent::LastWeeklyStart(DateTime moment) const {
    const std::optional<DateTime> clock = DateTime::Parse("2000-01-01 " + StartTime, "yyyy-MM-dd HH:mm");
    if (!clock) throw std::invalid_argument("'" + StartTime + "' is no time of day");
    const int daysAgo = (static_cast<int>(moment.Weekday()) - static_cast<int>(StartDay) + 7) % 7;
    const DateTime start = moment.Date().AddDays(-daysAgo) + clock->TimeOfDay();
    return start > moment ? start.AddDays(-7) : start;
}

DateTime IEvent::GetEventStartTime() const try { return LastWeeklyStart(Now()); } catch (const std::invalid_argument&) {
    const auto own = DateTime::Parse(UserProgress ? UserProgress->EventStartTimeInUTCString : "",
                                     Constants::Time::Format::DATE_TIME, DateTime::Kind::Utc);
    if (!own) throw;
    return StartTz == TimeZoneType::UTC ? *own : own->ToLocal();
}

std::string IEvent::StartInUtc() const { return GetEventStartTime().ToUtc().ToText(Constants::Time::Format::DATE_TIME); }
std::string IEvent::EndInUtc() const { return GetEventEndTime().ToUtc().ToText(Constants::Time::Format::DATE_TIME); }

bool IEvent::HasJoined() const { return UserProgress && UserProgress->JoinTime() != DateTime::Min; }

bool IEvent::IsWithinTimeRange() const {
    const double hours = EventManager::CalculateHoursSinceLastOccurrence(*this);
    return hours >= 0 && hours < Length().TotalHours();
}

bool IEvent::StaysAfterItsTime(const IEventUserProgress& run) const {
    return !run.IsEventOver() && (run.IsEventStarted || !PaysByRank());
}

void IEvent::ReportUnreadableStart(const char* where) const {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = where,
                                    .phylum = "Exception for event id " + Id,
                                    .analyticsClass = MessageOf(),
                                    .order = "Parsing event time StartTime " + StartTime,
                                    .family = AnalyticsSDK::NowText()});
}

bool IEvent::IsWholeEventDurationPlayable() const {
    return DurationInMins > 0 && PlayableDurationInMins > 0 ? DurationInMins == PlayableDurationInMins
                                                            : Duration == PlayableDuration;
}

TimeSpan IEvent::RemainingPlayableEventTime() const {
    const DateTime end = IsWholeEventDurationPlayable() ? GetEventEndTime() : UserProgress->JoinTime() + PlayableLength();
    return std::max(end - Now(), TimeSpan());
}
