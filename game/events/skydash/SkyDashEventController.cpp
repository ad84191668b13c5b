#include "game/events/skydash/SkyDashEventController.h"

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/HandOff.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/skydash/SkyDashIcon.h"
#include "game/events/skydash/SkyDashPopupMappers.h"
#include "game/events/skydash/SkyDashRewardScreen.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/LazyTemplateCacheRegistry.h"

COMPONENT(SkyDashEventController, OnSkyDashIconClick, OnXLContinueButtonClick, OnCloseHowToPlayPopup);
ENLIST(EventIcons, {Constants::Event::SkyDash::Id, SetUpIcon<SkyDashEventController>, "SkyDashEventController is failed"});

using Controller = SkyDashEventController;
using ServerDataConfig::LevelEndProgressData;
namespace Rules = SkyDashRules;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

ENLIST(HandOff::Events,
       {Constants::Event::SkyDash::Id, [] { return bool(Controller::Instance); },
        [] { return Controller::Instance->ShowEventProgressOnGameStart(true); }, Controller::SkipEventProgressOnGameStart});
ENLIST(DashboardAutoOpen::OnSilentClaim, [] {
    try {
        if (Controller::Instance && Controller::Instance->IsEventSetUp()) Controller::Instance->RefreshEventIconProgress();
    } catch (...) {
        AnalyticsSDK::LogException("DashboardAutoOpen.RefreshSkyDashAfterSilentClaim");
    }
});

// Set when a level starts, and cleared when it is won
static bool& IsLevelLost() { return ServerDataConfig::Data()->CurrentData->ResetSkyDashCurrentMilestoneOnLevelLose; }
static const Shared<LevelEndProgressData>& LevelEnd() { return ServerDataConfig::Player().LevelEndProgressData; }

void Controller::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    LazyTemplateCacheRegistry::Register(LazyTemplateCacheRegistry::Of<&Controller::DestroySkyDashPopups>(this));
    UnbiasedTime::OnTimeUpdate.Add(this, &Controller::OnTimeUpdate);
}

void Controller::OnDestroy() {
    LazyTemplateCacheRegistry::Unregister(LazyTemplateCacheRegistry::Of<&Controller::DestroySkyDashPopups>(this));
}

// ---- Questions ----

Shared<SkyDashEventUserProgress> Controller::GetUserEventProgress() const {
    return SkyDashEventHelper::GetUserSkyDashEventProgress(skyDashEvent);
}

List<Milestone> Controller::GetMilestones() const { return skyDashEvent ? skyDashEvent->GetMilestones() : List<Milestone>(); }
int Controller::GetNumberOfUnclaimedRewardMilestones() const { return skyDashEvent ? Rules::CountUnclaimed(*skyDashEvent) : 0; }
bool Controller::IsEventTimerCompleted() const { return !skyDashEvent || Rules::IsTimeOver(*skyDashEvent); }

bool Controller::AreAllRewardsClaimed() const {
    const auto run = GetUserEventProgress();
    return run && Rules::AreAllRewardsClaimed(*run);
}

bool Controller::IsXLVersionRunning() const try {
    const auto run = GetUserEventProgress();
    return run && run->IsXLVersionRunning;
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.IsXlEventRunning");
    return false;
}

bool Controller::ShouldStartXLVersion() const try {
    const SkyDashEventUserProgress& run = *GetUserEventProgress();
    return (run.AreAllMilestonesClaimed() || run.HasCollectedUnclaimedRewards) && Rules::HasTimeForXL(*skyDashEvent);
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShouldStartXLVersion");
    return false;
}

// ---- The run's life ----

void Controller::SetEventUI() try {
    skyDashEvent = SkyDashEventHelper::RunningEvent();
    if (!skyDashEvent) return EventIcon->ToggleEventIconVisibilty(false);
    SyncLapserClaimedProgress();
    Rules::StartInXLIfSticky(*skyDashEvent);
    if (ShouldStartXLVersion()) Rules::MoveToXL(*skyDashEvent);
    if (IsEventTimerCompleted() && GetNumberOfUnclaimedRewardMilestones() == 0) return ResetEvent();

    if (AreAllRewardsClaimed()) {
        EventIcon->ToggleEventIconVisibilty(false);
        SkyDashEventUserProgress& run = *GetUserEventProgress();
        if (!std::exchange(run.HasCollectedAllRewards, true))
            EventAnalytics::LogEventEndWithoutLevel(*skyDashEvent, Words::Home::ALL_MILESTONE_COMPLETE,
                                                    run.CurrentMilestoneIndex);
        return;
    }
    ShowIcon();  // with the wheels that are about to be lost
    if (IsLevelLost()) Run(ShowEventProgressOnGameStart(false));
    StartTimer();
    Run(PreWarmEventPopupPrefab());
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.SetEventUI");
}

// The gift of a returning player may have been marked in another copy of the record than the event's.
void Controller::SyncLapserClaimedProgress() try {
    if (!LapserGiftV2Helper::IsInLapsePeriod()) return;
    const auto stored = SkyDashEventHelper::GetUserSkyDashEventProgress(nullptr), bound = GetUserEventProgress();
    if (!stored || !stored->HasCollectedUnclaimedRewards || bound->HasCollectedUnclaimedRewards) return;
    bound->HasCollectedUnclaimedRewards = true;
    bound->LastViewedMilestone = stored->LastViewedMilestone;
    bound->LastViewedMilestoneLevel = stored->LastViewedMilestoneLevel;
    std::copy_n(stored->MilestoneRewardsStatus.begin(),
                std::min(stored->MilestoneRewardsStatus.size(), bound->MilestoneRewardsStatus.size()),
                bound->MilestoneRewardsStatus.begin());
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.SyncLapserClaimedProgress");
}

void Controller::ShowIcon() {
    EventIcon->ToggleEventIconVisibilty(true, IsXLVersionRunning());
    EventIcon->Refresh(*skyDashEvent);
}

void Controller::RefreshEventIconProgress() {
    if (!skyDashEvent) return;
    if (IsEventTimerCompleted() && GetNumberOfUnclaimedRewardMilestones() == 0) return ResetEvent();
    EventIcon->Refresh(*skyDashEvent);
    const bool isAllDone = Rules::AreAllAchieved(*skyDashEvent) && GetNumberOfUnclaimedRewardMilestones() == 0;
    if (isAllDone && !Rules::HasTimeForXL(*skyDashEvent)) FinishTimer();
}

void Controller::ResetEvent() {
    isEventTimerOn = false;
    Rules::EndRun(*skyDashEvent);
    EventAnalytics::LogEventEndWithoutLevel(*skyDashEvent, Words::Home::TIME_COMPLETE,
                                            GetUserEventProgress()->CurrentMilestoneIndex, {}, true);
    EventIcon->ToggleEventIconVisibilty(false);
    EventManager::Instance->VerifyRunningEvents();
    skyDashEvent = nullptr;
    DestroySkyDashPopups();
}

// ---- The timer ----

void Controller::StartTimer() {
    if (IsEventTimerCompleted()) return FinishTimer();
    Rules::Join(*skyDashEvent);
    isEventTimerOn = true;
    ShowTime();
}

void Controller::OnTimeUpdate() {
    if (isEventTimerOn && EventTimer::MayTick()) ShowTime();
}

void Controller::ShowTime() {
    if (IsEventTimerCompleted()) return FinishTimer();
    SetTimerText(Extensions::FormatTimeSpan(skyDashEvent->RemainingPlayableEventTime1()));
}

void Controller::FinishTimer() {
    isEventTimerOn = false;
    SetTimerText(EventTimer::FinishedText());
}

void Controller::SetTimerText(const std::string& text) {
    timerText_ = text;
    EventIcon->SetTimerText(text);
    if (XLEventPopup) XLEventPopup->TimerText->SetText(text);
    OnTimerUpdate(isEventTimerOn, text);
}

// ---- What the last level has brought, or cost ----

static void LogMilestone(const SkyDashEvent& dash, const char* what, int milestone, AnalyticsSDK::Text cycle = {}) {
    const SkyDashEventUserProgress& run = *dash.SkyDashProgress();
    AnalyticsSDK::LogActivityEvent(Events::EVENT, {.kingdom = what,
                                                   .phylum = run.GetEventId(),
                                                   .order = cycle,
                                                   .family = run.EventStartTimeInUTCString,
                                                   .value = milestone});
}

// They leave the level's result as they enter the run, so that neither an early leave nor an early end can count them again.
static int TakeWheels(const Shared<LevelEndProgressData>& levelEnd) {
    return levelEnd && levelEnd->LevelPlayData ? std::exchange(levelEnd->LevelPlayData->NumberOfWheelsReward, 0) : 0;
}

Task<> Controller::ShowEventProgressOnGameStart(bool hasUserWonLevel) {
    const bool isRiding =
        !IsEventTimerCompleted() && GetUserEventProgress()->IsEventStarted && !Rules::AreAllAchieved(*skyDashEvent);
    if (!isRiding) co_return;
    co_await (hasUserWonLevel ? ShowWin() : ShowLoss());
    IsLevelLost() = false;
    ServerConfig::Instance->SaveLocalData();
    if (skyDashEvent && Rules::IsXLDue(*skyDashEvent) && !AreAllRewardsClaimed())
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::SKY_DASH_PROGRESSION);
}

// Only the ring waits: the ride may open meanwhile, or the next level begin.
Task<> Controller::ShowLoss() {
    const Shared<SkyDashEvent> dash = skyDashEvent;
    SkyDashEventHelper::UpdateUserEventProgress(false);
    LogMilestone(*dash, Words::Home::MILESTONE_DROP, dash->SkyDashProgress()->CurrentMilestoneIndex);
    co_await Seconds(0.5);
    Run(EventIcon->UpdateEventIconProgress(*dash));
}

Task<> Controller::ShowWin() {
    const Shared<SkyDashEvent> dash = skyDashEvent;
    const int wheels = TakeWheels(LevelEnd());
    if (wheels < 1) co_return;
    const List<int> filled = Rules::AddWheels(*dash, wheels);
    for (const int milestone : filled)
        LogMilestone(*dash, Words::Home::MILESTONE_COMPLETE, milestone, EventAnalytics::GetEventCycleCountInfo(*dash));
    if (const Milestone* current = dash->GetCurrentMilestone())
        EventAnalytics::LogDooberCollected(*dash, current->MilestoneRequirementCurrency, wheels,
                                           dash->SkyDashProgress()->CurrentMilestoneRequirementAchieved, current->MilestoneOrder);
    co_await EventIcon->ShowWheels(dash, wheels, LevelEnd()->LevelPlayData->Is2xPowerActivated, filled.Count());
}

static bool ValidateEventSkipConditions(const SkyDashEvent& dash, const LevelEndProgressData& levelEnd) try {
    const bool tookPart =
        levelEnd.ActiveEventIdsAtLevelEnd.Contains(dash.Id) && ServerDataConfig::CurrentLevelIndex() > dash.LevelStart;
    return tookPart && Rules::HasSeenTutorial() && !Rules::AreAllAchieved(dash);
} catch (const std::exception& problem) {
    ReportToDevelopers("ShouldSkipEventProgress", problem);
    return false;
}

static void ProcessEventProgress(const SkyDashEvent& dash) try {
    Rules::AddWheels(dash, TakeWheels(LevelEnd()));
} catch (const std::exception& problem) {
    ReportToDevelopers("ProcessEventProgress", problem);
}

void Controller::SkipEventProgressOnGameStart() try {
    const Shared<SkyDashEvent> dash = SkyDashEventHelper::RunningEvent();
    if (!dash || !LevelEnd() || !ValidateEventSkipConditions(*dash, *LevelEnd())) return;
    ProcessEventProgress(*dash);
    const SkyDashEventUserProgress& run = *dash->SkyDashProgress();
    AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = "SkipEventProgressOnGameStart",
                                                       .phylum = "sky dash",
                                                       .analyticsClass = std::to_string(run.CurrentMilestoneIndex),
                                                       .order = std::to_string(run.CurrentMilestoneRequirementAchieved)});
} catch (const std::exception& problem) {
    ReportToDevelopers("SkipEventProgressOnGameStart - Sky Dash", problem);
}
