#pragma once

#include "engine/data/DateTime.h"

// The game's own time. It follows the game server's, so that turning the device's clock wins nothing.
class GameClock {
public:
    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }
    static void SetTime(DateTime utc);
};
