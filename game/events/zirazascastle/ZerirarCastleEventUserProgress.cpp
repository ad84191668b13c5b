#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"

#include "game/foundation/GameClock.h"

bool ZerirarCastleEventUserProgress::IsCooldownTimerRunning() const {
    auto end = DateTime::Parse(CurrentEventCoolOffPeriodEndTimeInString, "yyyy-MM-dd HH:mm:ss");
    return end && *end != DateTime::Min && *end > GameClock::Now();
}
