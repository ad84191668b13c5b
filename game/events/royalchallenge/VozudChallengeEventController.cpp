#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/royalchallenge/BotSimulation.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/GroupGrowth.h"
#include "game/events/royalchallenge/LeaderboardConfig.h"
#include "game/events/royalchallenge/VozudChallengeManager.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/events/shared/NextRun.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

COMPONENT(VozudChallengeEventController);
ENLIST(EventIcons, {Constants::Event::VozudChallenge::Id,
                    [] {
                        if (Controller::Instance) Controller::Instance->SetEventData();
                    },
                    "VozudChallengeEventController is failed"});

static void ZeroTrophies() { ServerDataConfig::Player().TotalTrophies = 0; }

void Controller::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    trophyCount = PendingTrophies();
}

void Controller::OnPause(bool paused) {
    if (paused) return UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    ListenToTime();
    BotSimulation::HandleV3SessionResume();
}

Shared<IEventUserProgress> Controller::Progress() const {
    return _vozudChallengeEvent ? EventManager::StoredProgress(_vozudChallengeEvent->Id) : nullptr;
}

bool Controller::IsVozudChallengeEventUnlocked() {
    const Shared<VozudChallengeEvent> event = Instance ? Instance->_vozudChallengeEvent : nullptr;
    return event && event->IsEnabled && event->LevelStart < ServerDataConfig::CurrentLevelIndex();
}

// ---- Setting up ----

void Controller::SetEventData() { Run(SetUp()); }

Task<> Controller::SetUp() try {
    _vozudChallengeEvent = EventManager::Instance->GetVozudChallengeEvent();
    // No event runs while the clock can't be trusted, but the player's group and trophies are still theirs.
    const Shared<IEventUserProgress> begun = RunningProgress();
    const bool isHeld = !TimeManager::Instance->IsTimeReliable() || (begun && !begun->IsEventOver());
    if (!_vozudChallengeEvent) co_return isHeld ? HideEvent() : ResetEvent();

    if (const Roster roster = HeldRoster();
        roster && V3().IsActive && VozudChallengeV3ExperimentHelper::EnsureBotFramesStamped(*roster))
        SetRoster(roster);
    ShowEventUI();
    BotSimulation::HandleV3SessionResume();
    co_await TalkToServer();
    StartTimer();
    ShowEventUI();
} catch (...) {
    AnalyticsSDK::LogException("VozudChallengerEventController.SetEventData");
}

// One call at most.
Task<> Controller::TalkToServer() {
    const Shared<IEventUserProgress> progress = Progress();
    const bool hasTrophies = TotalTrophies() > 0 || PendingTrophies() > 0;
    const bool needsGroup = State().Slug.empty() || (progress && progress->IsEventTimeOver() && State().IsRewardCollected);
    const bool mayGrow = !V3().IsActive;
    if (hasTrophies && needsGroup)
        co_await StartEvent();
    else if (mayGrow && GroupGrowth::CanExpand(*_vozudChallengeEvent, progress))
        co_await ExpandEvent();
    else if (const int penalty = mayGrow ? GroupGrowth::OfflinePenalty(progress) : 0; penalty > 0)
        co_await ExpandEvent(penalty);
    else if (IsCompletionDue(progress))
        co_await Complete();
    else if (GroupGrowth::CanFetch(*_vozudChallengeEvent))
        co_await Fetch(false);
}

// ---- What both protocols do alike ----

bool Controller::CanAskServer() const { return _vozudChallengeEvent && NetworkData::IsOnline(); }

Task<Controller::Roster> Controller::Fetch(bool shouldUpdate) {
    return V3().IsActive ? GetEventDataV3() : GetEventData(shouldUpdate);
}

bool Controller::IsCompletionDue(const Shared<IEventUserProgress>& progress) const {
    const Roster roster = HeldRoster();
    return roster && !roster->slug.empty() && progress && progress->IsEventTimeOver() && !State().IsCompleted;
}

// The countdown and the board may both want it.
Task<Controller::Roster> Controller::Complete() {
    const Gate::Pass alone = co_await completing_.Enter();
    if (State().IsCompleted) co_return HeldRoster();
    Task<Roster> call = V3().IsActive ? CompleteEventV3() : CompleteEvent();
    co_return co_await std::move(call);
}

void Controller::BeginGroup(const VozudChallengeData& roster) {
    NoteTime(PREVIOUS_FETCH_TIME);
    State().Slug = roster.slug;
    State().IsCompleted = State().IsRewardCollected = false;
    Progress()->IsEventCompleted = false;
    Progress()->IsEventStarted = true;
    EventAnalytics::LogEventStart(*_vozudChallengeEvent, 1);
    VozudChallengeNotificationsScheduledForPlayersAfterJoining();
}

void Controller::EndGroup(const VozudChallengeData& roster) {
    State().IsCompleted = true;
    EventAnalytics::LogEventEndWithoutLevel(*_vozudChallengeEvent, Constants::AnalyticsConstants::Home::TIME_COMPLETE,
                                            roster.currentPosition, GetTotalTrophies(), false,
                                            GetLeaderboardWinUsers(roster.users));
    ZeroTrophies();
    ServerConfig::Instance->SaveLocalData();
}

// ---- The icon ----

void Controller::ShowIcon(bool isShown) {
    eventUI->Object().SetActive(isShown);
    eventUI->Object().Parent()->SetActive(isShown);
}

void Controller::ShowEventUI() {
    const Shared<IEventUserProgress> progress = Progress();
    const bool isRewardWaiting = progress && progress->IsEventTimeOver() && !State().IsRewardCollected;
    const bool isNotJoinedYet = progress && !progress->IsEventTimeOver() && State().Slug.empty();
    const Roster roster = GetVozudChallengeData();
    const int position = roster ? roster->currentPosition : 0;
    const bool isNews = roster ? position > 0 && position != roster->previousPosition : isNotJoinedYet;

    eventUI->LBJewelNotif->SetActive(isRewardWaiting || isNews);
    eventUI->LeaderBoardRank->SetText(position > 0 ? std::to_string(position) : "");
    eventUI->RankPlate->SetActive(position > 0);
    SetUpLeaderboardButton();
}

void Controller::SetUpLeaderboardButton() {
    const Shared<IEventUserProgress> progress = Progress();
    ShowIcon(progress && !progress->EventEndTimeInUTCString.empty());
    const Roster roster = HeldRoster();
    if (!roster) return;
    const bool isOnThePodium = progress && progress->IsEventTimeOver() && IsUserRewardEligible(roster->currentPosition);
    if (!isOnThePodium && !State().IsRewardCollected) return;
    eventUI->LBIconGreen->SetActive(!State().IsRewardCollected);
    eventUI->LBJewelNotif->SetActive(!State().IsRewardCollected);
}

void Controller::RefreshLeaderboardIconRank() try {
    if (const Roster roster = HeldRoster(); roster && roster->previousPosition != roster->currentPosition) {
        roster->previousPosition = roster->currentPosition;
        VozudChallengeManager::Instance->SaveVozudChallengeData();
    }
    ShowEventUI();
} catch (...) {
    AnalyticsSDK::LogException("VozudChallengeEventController.RefreshLeaderboardIconRank");
}

// ---- Making room for the next one ----

void Controller::HideEvent() {
    ShowIcon(false);
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
}

void Controller::ResetEvent() try {
    HideEvent();
    EventManager::Instance->VerifyRunningEvents();
    State() = {};
    V3() = {};
    ZeroTrophies();
    EventManager::AllProgress().RemoveDetailsForEvent(Constants::Event::VozudChallenge::Id);
    EventManager::AllProgress().RemoveDetailsForEvent(Constants::Event::VozudChallengeV2::Id);
    VozudChallengeManager::Instance->UpdateVozudChallengeData(MakeShared<VozudChallengeData>());
    _vozudChallengeEvent = nullptr;
    EventManager::Instance->VerfiyVozudChallengeEvent();
} catch (...) {
    AnalyticsSDK::LogException("ResetEvent");
}

// With the trophies that were won since the last one ended, and the present for the first of them
bool Controller::BeginNext() try {
    if (!_vozudChallengeEvent) return false;
    EventManager& events = *EventManager::Instance;
    events.VerfiyVozudChallengeEvent();  // the next one goes by the latest rules
    const Shared<IEvent> next =
        events.AllEvents.Find([id = _vozudChallengeEvent->Id](const Shared<IEvent>& event) { return event->Id == id; });
    if (!next || !EventManager::IsUnlocked(*next) || !EventManager::IsWithinTimeRange(*next)) return false;
    ResetEvent();
    NextRun::Begin(next);
    EventManager::Instance->GetVozudChallengeEvent()->JoinEvent();
    SetEventData();
    if (IsEntryRewardDue()) DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::LEADERBOARD_STARTED);
    return true;
} catch (...) {
    ReportFailure("BeginNext");
    return false;
}

bool Controller::HasUserMissedActivityWindow() const try {
    constexpr int DaysToClaim = 15;
    const Shared<IEventUserProgress> progress = RunningProgress();
    const DateTime end = progress ? progress->EndTime() : DateTime::Min;
    if (end == DateTime::Min || end.AddDays(DaysToClaim) >= EventClock::UtcNow()) return false;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                   {.kingdom = "HasUserMissedActivityWindow",
                                    .phylum = "Missed leaderboard reward",
                                    .analyticsClass = "User returned after more than 15 days.",
                                    .order = AnalyticsSDK::NowText()});
    return true;
} catch (...) {
    ReportFailure("HasUserMissedActivityWindow");
    return false;
}
