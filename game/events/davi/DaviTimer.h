#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Event.h"

// How long today's puzzle can still be won.
namespace DaviTimer {

inline Event<> OnTimerExpired;

inline bool IsExpired() { return NotBuiltYet(); }
inline std::string GetRemainingTimeText() { return NotBuiltYet(); }
// It looks at the clock only while somebody listens.
inline void StartListening() { NotBuiltYet(); }
inline void StopListening() { NotBuiltYet(); }

}
