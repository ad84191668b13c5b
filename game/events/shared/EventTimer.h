#pragma once

#include <string>

struct IEventUserProgress;

// What the events' countdowns agree on. They tick with UnbiasedTime::OnTimeUpdate; what follows the end is each event's own.
namespace EventTimer {

bool MayTick();                                 // not before the player's record is there
bool HasRunOut(const IEventUserProgress& run);  // one that hasn't begun has no end yet
std::string FinishedText();

}
