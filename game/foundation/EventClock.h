#pragma once

#include "engine/data/DateTime.h"

// By which live events, and the player's weeks, begin and end. It is the game's clock, but while only the device tells the time,
// which may be years off, it goes on from the last moment that was sure: nothing ends in a future that may never have been.
namespace EventClock {

DateTime UtcNow();
inline DateTime Now() { return UtcNow().ToLocal(); }
inline TimeSpan Since(DateTime moment) { return UtcNow() - moment.ToUtc(); }

void GoOnFrom(DateTime sure);  // the game's clock has just been set by the device alone

}
