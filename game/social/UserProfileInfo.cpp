#include "game/social/UserProfileInfo.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/foundation/GameClock.h"

// Counted from the first of January, with a new week on every Monday.
static int WeekOfYear(DateTime day) {
    const int sinceMonday = (static_cast<int>(DateTime(day.Year(), 1, 1).Weekday()) + 6) % 7;
    return (day.DayOfYear() - 1 + sinceMonday) / 7 + 1;
}

int WeeklyWinsData::ThisWeek() const { return WeekIndex == WeekOfYear(Device::UtcNow()) ? CurrentWins : 0; }

void WeeklyWinsData::AddWin() {
    CurrentWins = ThisWeek() + 1;
    WeekIndex = WeekOfYear(Device::UtcNow());
    MaxWins = std::max(MaxWins, CurrentWins);
}

bool PremiumCollectionData::IsExpired() const {
    const auto end = DateTime::Parse(Expiry, "yyyy-MM-dd HH:mm:ss");
    return !end || GameClock::Now().Ticks() > end->Ticks();
}
