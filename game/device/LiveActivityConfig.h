#pragma once

#include <string>

// Whether and how often a live event may be shown on the lock screen.
namespace LiveActivityConfig {

bool IsEnabled();
int MinLevel();
int CooldownInstances();  // so many cards must have been shown until an event has its turn again

bool IsCooldownElapsedForEvent(const std::string& eventId);
void RecordEventShown(const std::string& eventId);

}
