#pragma once

#include <optional>

#include "game/events/davi/Common.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"

// The days of the daily puzzle, which are those of the player's own calendar, and its streak.
namespace Davi {

inline constexpr auto DayPattern = Constants::DefaultValue::DATE_FORMAT;

inline DateTime Today() { return GameClock::Now().Date(); }
inline FirebaseData::DaviDailyPuzzleProgress& Progress() { return *Player().DaviDailyPuzzleProgress; }

// The highest that this streak has reached, and the next.
inline std::optional<int> SafePointBelow(int streak) {
    std::optional<int> found;
    for (int point : ExperimentHelper::GetDaviDailyPuzzleSafePoints().value_or(List<int>()))
        if (point <= streak) found = std::max(point, found.value_or(point));
    return found;
}

inline std::optional<int> SafePointAbove(int streak) {
    std::optional<int> found;
    for (int point : ExperimentHelper::GetDaviDailyPuzzleSafePoints().value_or(List<int>()))
        if (point > streak) found = std::min(point, found.value_or(point));
    return found;
}

}
