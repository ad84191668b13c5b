#include "game/analytics/SessionManager.h"
#include "game/foundation/Enlist.h"
#include "game/match/PersonalisedLevelTuningManager.h"

// How long a player was away has a say in how their next levels are tuned.
static void TuneForNewSession(bool isFirstOfTheDay, int daysAway) {
    const Ref<PersonalisedLevelTuningManager> tuning = PersonalisedLevelTuningManager::Instance;
    if (!tuning) return;
    if (isFirstOfTheDay) tuning->ZoneActionOccurred(ZoneAction::FirstSessionOfTheDay);
    tuning->ZoneActionOccurred(ZoneAction::LaunchedAfter, daysAway);
}
ENLIST(SessionManager::OnSessionStarted, TuneForNewSession);
