#include "game/social/UserProfileInfo.h"

#include <algorithm>

#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Time.h"

static int DaysSinceMonday(DateTime day) { return (static_cast<int>(day.Weekday()) + 6) % 7; }

// Counted from the first of January, with a new week on every Monday. The one over New Year belongs to the old year, or its wins
// would be counted anew from the first of January on.
static int WeekOfYear(DateTime day) {
    const DateTime monday = day.AddDays(-DaysSinceMonday(day));
    return (monday.DayOfYear() - 1 + DaysSinceMonday(DateTime(monday.Year(), 1, 1))) / 7 + 1;
}

int WeeklyWinsData::ThisWeek() const { return WeekIndex == WeekOfYear(EventClock::UtcNow()) ? CurrentWins : 0; }

void WeeklyWinsData::AddWin() {
    CurrentWins = ThisWeek() + 1;
    WeekIndex = WeekOfYear(EventClock::UtcNow());
    MaxWins = std::max(MaxWins, CurrentWins);
}

bool PremiumCollectionData::IsExpired() const {
    const auto end = DateTime::Parse(Expiry, Constants::Time::Format::DATE_TIME);
    return !end || EventClock::Now().Ticks() > end->Ticks();
}
