#pragma once

#include <string>

#include "engine/data/TimeSpan.h"

struct IEventUserProgress;

// What the events' countdowns agree on. They tick with UnbiasedTime::OnTimeUpdate; what follows the end is each event's own.
namespace EventTimer {

bool MayTick();                                 // not before the player's record is there
bool HasRunOut(const IEventUserProgress& run);  // one that hasn't begun has no end yet
// Nobody has begun it, although it was offered: it owes nothing, and makes way for the next.
bool HasEndedUnplayed(const IEventUserProgress& run);
std::string FinishedText();
std::string TextOf(TimeSpan left);  // "3d 4h"; at the end the words above

}
