#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"

#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Time.h"

bool ZerirarCastleEventUserProgress::IsCooldownTimerRunning() const {
    auto end = DateTime::Parse(CurrentEventCoolOffPeriodEndTimeInString, Constants::Time::Format::DATE_TIME);
    return end && *end != DateTime::Min && *end > GameClock::Now();
}
