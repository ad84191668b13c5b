#include "game/foundation/EventClock.h"

#include <algorithm>

#include "game/foundation/GameClock.h"

static TimeSpan unproven;

DateTime EventClock::UtcNow() { return GameClock::UtcNow() - (GameClock::IsByDeviceAlone() ? unproven : TimeSpan()); }

void EventClock::GoOnFrom(DateTime sure) { unproven = std::max(GameClock::UtcNow() - sure, TimeSpan()); }
