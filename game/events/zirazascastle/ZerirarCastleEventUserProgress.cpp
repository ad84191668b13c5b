#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"

#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Time.h"

using Constants::Time::Format::DATE_TIME;

DateTime ZerirarCastleEventUserProgress::CurrentEventCoolOffPeriodEndTime() const {
    const DateTime end = DateTime::Parse(CurrentEventCoolOffPeriodEndTimeInString).value_or(DateTime::Min);
    return end.GetKind() == DateTime::Kind::Utc ? end.ToLocal() : end;  // older versions have left it in local time
}

void ZerirarCastleEventUserProgress::SetCurrentEventCoolOffPeriodEndTime(DateTime time) {
    CurrentEventCoolOffPeriodEndTimeInString =
        time == DateTime::Min ? time.ToText(DATE_TIME) : time.ToUtc().ToText(DATE_TIME) + "Z";
}

bool ZerirarCastleEventUserProgress::IsCooldownTimerRunning() const {
    return EventClock::Now() < CurrentEventCoolOffPeriodEndTime();
}

bool ZerirarCastleEventUserProgress::IsEventOver() const {
    return EndTime() == DateTime::Min || (IsEventTimeOver() && !HasJoined() && !IsPrizeOwed());
}
