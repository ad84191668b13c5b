#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"

#include "game/foundation/GameClock.h"

bool ZerirarCastleEventUserProgress::IsCooldownTimerRunning() const {
    const auto end = DateTime::Parse(CurrentEventCoolOffPeriodEndTimeInString, "yyyy-MM-dd HH:mm:ss", DateTime::Kind::Local);
    return end && *end > GameClock::Now();
}
