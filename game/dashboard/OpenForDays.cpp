#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Screens.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// The home screen learns what there is when it opens. For players who leave it open for days it opens anew, as after a start of
// the game, once a new day or an event has begun.

// What runs first tells the player that its time is over, and pays what it owes.
static constexpr int SecondsForFarewells = 3;

static DateTime openedAt;  // in UTC
static int secondsWaited = 0;

static bool IsOutOfDate() {
    const bool isNewDay = GameClock::Now().Date() > openedAt.ToLocal().Date();
    return isNewDay || (EventManager::Instance && EventManager::Instance->HasAnyBegunSince(openedAt));
}

static bool IsLeftAlone() {
    return DashboardUI::Instance && DashboardUI::Instance->AreDashboardEventsLoaded && !DashboardAutoOpen::IsHomeBusy() &&
           StackExtension::IsNullable() && !RewardShowTime::IsOn() && !ProcessConfig::Instance->IsPurchasing;
}

ENLIST(DashboardAutoOpen::OnVisitBegins, [] { openedAt = GameClock::UtcNow(); });
ENLIST(UnbiasedTime::OnTimeUpdate, [] {
    secondsWaited = IsLeftAlone() && IsOutOfDate() ? secondsWaited + 1 : 0;
    if (secondsWaited < SecondsForFarewells) return;
    secondsWaited = 0;
    ProcessConfig::Instance->LoadScene(Constants::SceneName::DASHBOARD, false);
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::APP_LAUNCH);
});
