#pragma once

#include <string>

#include "engine/scene/Event.h"

// How long today's puzzle can still be won: until midnight.
namespace DaviTimer {

inline Event<std::string> OnTimeUpdated;
inline Event<> OnTimerExpired;  // once; then the timer stands still until it is reset

bool IsExpired();
void ResetExpiredState();  // it counts the present day from now on
std::string GetRemainingTimeText();

// It looks at the clock only while somebody listens.
void StartListening();
void StopListening();

}
