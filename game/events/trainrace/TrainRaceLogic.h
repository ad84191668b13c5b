#pragma once

#include <optional>

#include "engine/data/NotBuiltYet.h"
#include "game/match/LostItem.h"

struct TrainRaceEvent;

// The rules of the train race.
namespace TrainRaceLogic {

inline bool IsRaceActive() { return NotBuiltYet(); }
inline bool ShouldKeepEventVisibleAfterTimeOver(const TrainRaceEvent& /*race*/) { return NotBuiltYet(); }
inline void OnLevelStart() { NotBuiltYet(); }
inline void OnLevelWin() { NotBuiltYet(); }
inline void OnStreakCompleted(int /*count*/, int /*ordinal*/) { NotBuiltYet(); }  // tickets, once for each
inline void OnStreakReverted(int /*ordinal*/) { NotBuiltYet(); }
inline void OnAppColdLaunch() { NotBuiltYet(); }  // the time that ran out while the app was closed
inline void OnAppForeground() { NotBuiltYet(); }  // and while it was away
inline void OnLevelLose() { NotBuiltYet(); }
// the tickets of this level
inline std::optional<LostItem> LostOnQuit() {
    NotBuiltYet();
    return {};
}
inline void OnLevelQuit() { NotBuiltYet(); }
inline void RestoreInLevelTicketBuffer(int /*buffer*/) { NotBuiltYet(); }

}
