#include "game/dashboard/DashboardScore.h"
#include "game/events/EventAnalytics.h"
#include "game/events/HandOff.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardConfig.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/Payment.h"

// The trophies of a won level are in the record before any of them flies.

using namespace Challenge;
using Controller = VozudChallengeEventController;

ENLIST(HandOff::Events,
       {Constants::Event::VozudChallengeV2::Id, [] { return bool(Controller::Instance); },
        [] { return Controller::Instance->ShowEventProgressOnGameStart(); }, Controller::SkipEventProgressOnGameStart});

static void AddTrophies(int count) {
    if (DashboardScore::Instance) return DashboardScore::Instance->AddTrophy(count);
    ServerDataConfig::Player().TotalTrophies += count;
}

// Tells how many they were. The first of a challenge bring its entry reward, and are the mark that it was paid. The save goes to
// the server too, which reads the player's score from it.
int Controller::TakeInTrophies() {
    const int count = PendingTrophies();
    if (count < 1) return 0;
    const Shared<VozudChallengeEvent> event = EventManager::Instance->GetVozudChallengeEvent();
    if (const Shared<IEventUserProgress> run = RunningProgress(); run ? run->IsEventTimeOver() : !event) {
        const bool isNextOpen = event && EventManager::IsWithinTimeRange(*event);
        if (!isNextOpen) DropPendingTrophies();  // else they wait until this one's prize is taken
        return 0;
    }

    const bool isEntry = TotalTrophies() == 0 && event && !event->EntryReward.empty();
    const Payment paid = LeaderboardController::AddRewardToUserAccount(
        isEntry ? VozudChallengeEvent::Items{event->EntryReward.front()} : VozudChallengeEvent::Items(), [count] {
            AddTrophies(count);
            DropPendingTrophies();
            UpdateUserWithLocalData();
        });
    NoteTrophiesSeenOnline();
    if (Instance && Instance->isEntryRewardDue_) Instance->entryReward_ = MakeShared<Payment>(paid);
    return count;
}

Task<> Controller::ShowEventProgressOnGameStart() {
    const int count = TakeInTrophies();
    if (count == 0 || !_vozudChallengeEvent) co_return;
    const Roster roster = HeldRoster();
    EventAnalytics::LogDooberCollected(*_vozudChallengeEvent, Constants::MilestoneRequirement::TROPHIES, count, TotalTrophies(),
                                       roster ? std::optional(roster->currentPosition) : std::nullopt);
    co_await eventUI->PlayTrophyRewardAnimation(count);
}

void Controller::SkipEventProgressOnGameStart() try {
    if (TakeInTrophies() > 0)
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                       {.kingdom = "SkipEventProgressOnGameStart",
                                        .phylum = "leaderboard",
                                        .analyticsClass = std::to_string(TotalTrophies())});
} catch (...) {
    ReportFailure("SkipEventProgressOnGameStart - vozud challenge");
}

// ---- The first win ----

// Without the server there is no group to join, and the win doesn't count.
bool Controller::IsEntryRewardDue() {
    const Shared<IEventUserProgress> progress = Progress();
    const bool isFirstWin = PendingTrophies() >= 1 && TotalTrophies() == 0 && progress && !progress->IsEventTimeOver();
    isEntryRewardDue_ = isFirstWin && NetworkData::CanReachServer();
    if (isFirstWin && !isEntryRewardDue_) {
        DropPendingTrophies();
        trophyCount = 0;
    }
    return isEntryRewardDue_;
}

Payment Controller::TakeEntryReward() {
    TakeInTrophies();
    isEntryRewardDue_ = false;
    const Shared<Payment> paid = std::exchange(entryReward_, nullptr);
    return paid ? *paid : Payment();
}
