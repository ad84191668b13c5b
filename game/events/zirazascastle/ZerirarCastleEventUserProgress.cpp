#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"

#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Time.h"

using Constants::Time::Format::DATE_TIME;

DateTime ZerirarCastleEventUserProgress::CurrentEventCoolOffPeriodEndTime() const {
    return DateTime::Parse(CurrentEventCoolOffPeriodEndTimeInString, DATE_TIME).value_or(DateTime::Min);
}

void ZerirarCastleEventUserProgress::SetCurrentEventCoolOffPeriodEndTime(DateTime time) {
    CurrentEventCoolOffPeriodEndTimeInString = time.ToText(DATE_TIME);
}

bool ZerirarCastleEventUserProgress::IsCooldownTimerRunning() const {
    return EventClock::Now() < CurrentEventCoolOffPeriodEndTime();
}

bool ZerirarCastleEventUserProgress::IsEventOver() const {
    return EndTime() == DateTime::Min || (IsEventTimeOver() && !HasJoined() && !IsPrizeOwed());
}
