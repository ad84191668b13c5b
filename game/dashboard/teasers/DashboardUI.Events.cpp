/*
 * Brings the home screen's events up to date: drops stale ones, fetches the current ones, sets up
 * their icons and starts the teasers. FetchEvents ends in OnEventsLoaded whether or not there is
 * an EventManager, so the rest of the screen is refreshed either way. The teasers start from there
 * for players who have seen them before, and from the interlude for those who haven't, which keeps
 * the two from both starting them for the same player.
 */
#include "game/dashboard/DashboardUI.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/teasers/EventTeasers.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/royalchallenge/VozudChallengeEventController.h"
#include "game/events/royalchallenge/VozudChallengeEventUserProgress.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/screens/ProcessConfig.h"

// ---- Events that ended without the player ----

static bool EndedUnplayed(const Shared<VozudChallengeEventUserProgress>& progress) {
    // No progress counts as not ended, so callers can pass a null pointer.
    return progress && EventTimer::HasEndedUnplayed(*progress);
}

static bool IsVozudChallengeStale() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    const ServerDataConfig::VozudChallengeProgress& challenge = *ServerDataConfig::GetVozudChallengeData();
    // A collected reward settles it: nothing is left to play for.
    if (challenge.IsRewardCollected) return true;
    if (events && (EndedUnplayed(events->VozudChallenge) || EndedUnplayed(events->VozudChallengeV2))) return true;
    // A missed window alone isn't enough. A completed challenge whose reward is still waiting is
    // kept, unless one of the checks above has already applied.
    return VozudChallengeEventController::Instance->HasUserMissedActivityWindow() && !challenge.IsCompleted;
}

void DashboardUI::ResetStaleEvents() {
    // The controller is tested first because IsVozudChallengeStale uses it without a check.
    if (const auto& challenge = VozudChallengeEventController::Instance; challenge && IsVozudChallengeStale())
        challenge->ResetEvent();

    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    // Without a progress list or a league entry the player isn't in the league, and there is
    // nothing to reset.
    const bool isInLeague = events && events->VezavOrerez && !events->VezavOrerez->IsEventCompleted;
    if (const auto& league = VezavOrerezEventController::Instance; isInLeague && league && league->HasUserMissedActivityWindow())
        league->ResetEvent();
}

// ---- Those that run set up their icons ----

static void SetUpEventIcons() {
    // The try sits inside the loop, so an icon that fails is logged under its own name and the
    // next ones are still set up.
    for (const EventIcon& icon : EventIcons) try {
            icon.SetUp();
        } catch (...) {
            AnalyticsSDK::LogException("DashboardUI.Start", icon.Failure);
        }
}

static void SetUpTrainRace() try {
    const auto& race = TrainRaceEventController::Instance;
    if (!race) return;
    race->OnDashboardLoaded();
    if (race->IsEventAssignedToUser()) race->PreloadStationAssets();
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.Start.TrainRaceOnDashboardLoaded");
}

void DashboardUI::FetchEvents() {
    if (!EventManager::Instance) return OnEventsLoaded(false);
    // The answer may come after the home screen has gone, so the callback tests its reference
    // before using it.
    EventManager::Instance->FetchAndPrepareEvents([view = Ref(this)](bool success) {
        if (view) view->OnEventsLoaded(success);
    });
}

void DashboardUI::OnEventsLoaded(bool success) {
    // A failed fetch skips only the icons; the header, the race and the teasers go on.
    if (success) SetUpEventIcons();
    AreDashboardEventsLoaded = true;
    RefreshLevelHeaderUI();
    SetUpTrainRace();
    if (ServerDataConfig::HasUserSeenEFS()) Run(SetEventForeshadow(nullptr));
}

// ---- Those that are still to come ----

Task<> DashboardUI::SetEventForeshadow(std::function<void()> action) {
    // The action waits until the last teaser has had its pause, so whoever passed it is held up
    // for that long.
    co_await Teasers->Reveal();
    if (action) action();
}

// Once, a player gets a look at the events to come before the home screen is theirs.
ENLIST(ProcessConfig::Interludes, [](std::function<void()> done) {
    // False means that the interlude doesn't take place and done will not be called; true means
    // that done runs once the teasers are through.
    if (!DashboardUI::Instance || ServerDataConfig::HasUserSeenEFS()) return false;
    DashboardUI::Instance->Run(DashboardUI::Instance->SetEventForeshadow(std::move(done)));
    return true;
});
