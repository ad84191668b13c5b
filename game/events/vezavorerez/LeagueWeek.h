#pragma once

#include "engine/data/DateTime.h"

// The week of the year as the league counts it: from Sunday to Saturday, and the one that holds 1 January is the first.
inline int LeagueWeekOf(DateTime time) {
    const DateTime saturday = time.Date().AddDays(int(DayOfWeek::Saturday) - int(time.Weekday()));
    return (saturday.DayOfYear() + 6) / 7;
}
