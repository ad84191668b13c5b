#include "game/events/davi/DaviTimer.h"

#include <optional>

#include "engine/content/Strings.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/UnbiasedTime.h"

namespace {

bool isExpired = false;
int _listenerCount = 0, subscription = 0;
std::optional<DateTime> countedDay;  // a game that is put away over midnight has no tick in the day's last second

TimeSpan TimeLeft() { return GameClock::Now().Date().AddDays(1) - GameClock::Now(); }

void Tick() try {
    if (isExpired) return;
    isExpired = TimeLeft().TotalSeconds() < 1 || GameClock::Now().Date() > countedDay;
    isExpired ? DaviTimer::OnTimerExpired() : DaviTimer::OnTimeUpdated(DaviTimer::GetRemainingTimeText());
} catch (...) {
    AnalyticsSDK::LogException("DaviTimer.Tick");
}

}

ENLIST(UnbiasedTime::TimersShown, [] { return _listenerCount > 0; });

bool DaviTimer::IsExpired() { return isExpired; }

void DaviTimer::ResetExpiredState() {
    isExpired = false;
    countedDay = GameClock::Now().Date();
}

std::string DaviTimer::GetRemainingTimeText() try {
    return TimeLeft().TotalSeconds() < 1 ? Strings::Find("screen_text/time_over")
                                         : DaviDailyPuzzleController::RemainingTime(TimeLeft());
} catch (...) {
    AnalyticsSDK::LogException("DaviTimer.GetRemainingTimeText");
    return "";
}

void DaviTimer::StartListening() try {
    if (!countedDay) ResetExpiredState();
    if (++_listenerCount == 1) subscription = UnbiasedTime::OnTimeUpdate.Add(Tick);
} catch (...) {
    AnalyticsSDK::LogException("DaviTimer.StartListening");
}

void DaviTimer::StopListening() try {
    if (_listenerCount > 0 && --_listenerCount == 0) UnbiasedTime::OnTimeUpdate.Remove(subscription);
} catch (...) {
    AnalyticsSDK::LogException("DaviTimer.StopListening");
}
