#include "game/events/zirazascastle/ZerirarCastleEventController.h"

#include <cmath>

#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/GameUIManager.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/Payment.h"

using namespace Constants::Size;
namespace Words = Constants::AnalyticsConstants::Home;

COMPONENT(ZerirarCastleEventController);
ENLIST(EventIcons,
       {Constants::Event::ZerirarCastle::Id, SetUpIcon<ZerirarCastleEventController>, "ZerirarCastleEventController is failed"});

namespace {

using ServerDataConfig::Player;

Shared<UserLevelPlayData> LastLevel() {
    return Player().LevelEndProgressData ? Player().LevelEndProgressData->LevelPlayData : nullptr;
}

// So that no win is taken twice
void ForgetWin() {
    if (LastLevel()) LastLevel()->HasWonLevel = false;
}

// From 0 up to but without 1
double DrawShare() {
    constexpr int steps = 1 << 30;
    return Random::Range(0, steps) / double(steps);
}

}

void ZerirarCastleEventController::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

void ZerirarCastleEventController::OnStart() {
    if (EventManager::Instance) zerirarCastleEvent = EventManager::Instance->GetZerirarCastleEvent();
    ToggleEventIconVisibilty(zerirarCastleEvent && !hasUserWonEvent);
}

void ZerirarCastleEventController::OnDestroy() {
    if (const auto progress = GetUserZerirarCastleEventProgress()) progress->IsEventCycleTimeCompleted = false;
    UnsubscribeTimers();
}

Shared<ZerirarCastleEventUserProgress> ZerirarCastleEventController::GetUserZerirarCastleEventProgress() {
    if (!GameUIManager::Instance && Instance && Instance->zerirarCastleEvent)
        return Instance->zerirarCastleEvent->ZerirarCastleEventProgress();
    if (!FirebaseConfig::Instance || !ServerDataConfig::Data()) return nullptr;
    return Player().UserEventProgressList ? Player().UserEventProgressList->ZerirarCastle : nullptr;
}

int ZerirarCastleEventController::GetRewardCount() const {
    const ZerirarCastleEvent& event = *zerirarCastleEvent;
    const std::optional<Milestone>& prize = event.EventRewardV2                            ? event.EventRewardV2
                                            : ExperimentHelper::IsNoBuyInEconomyAssigned() ? event.NoBuyInEventReward
                                                                                           : event.EventReward;
    return prize.value().MilestoneRewardQuantity;
}

// ---- Where the record stands ----

void ZerirarCastleEventController::SetEventUI() try {
    zerirarCastleEvent = EventManager::Instance->GetZerirarCastleEvent();
    if (!zerirarCastleEvent) return ToggleEventIconVisibilty(false);
    const ZerirarCastleEventUserProgress& climb = Climb();
    if (climb.HasJoined())
        StartTimer();
    else if (climb.CurrentEventCoolOffPeriodEndTime() != DateTime::Min)
        StartCooldownTimer(climb.IsEventCycleTimeCompleted, false);
    else
        SetTimerText(LocalizationData::GetLocalizedString(Localize::EVENT_ICON_START_TEXT));
    StampEventTimes();

    hasUserWonEvent = climb.HasUserWonEvent;
    ToggleEventIconVisibilty(!hasUserWonEvent);
    ShowNotification(!climb.HasSeenEventStartPopup);
    UpdateEventIconProgress();
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastelEventController.SetEventUI");
}

// Analytics hear once that the event has begun for this player, and once that it has ended.
void ZerirarCastleEventController::StampEventTimes() {
    ZerirarCastleEventUserProgress& climb = Climb();
    const ZerirarCastleEvent& event = *zerirarCastleEvent;
    if (climb.EndTime() == DateTime::Min) {
        climb.EventStartTimeInUTCString = event.StartInUtc();
        climb.EventEndTimeInUTCString = event.EndInUtc();
        EventAnalytics::LogEventStart(event, 1, {}, true);
    } else if (climb.HasEventTimerEnded() && !std::exchange(climb.HasEventEndedOnServer, true)) {
        EventAnalytics::LogEventEndWithoutLevel(event, Words::TIME_COMPLETE, {}, {}, true);
    }
}

// ---- Joining ----

void ZerirarCastleEventController::JoinEvent() {
    StartTimer();
    Climb().CurrentEventEntryCount++;
    Player().NumberOfZerirarCastleStart++;
    SetFinalPlayersCount();
    EventAnalytics::LogEventStart(*zerirarCastleEvent, Player().NumberOfZerirarCastleStart,
                                  Climb().CurrentEventFinalParticipantsCount);
}

void ZerirarCastleEventController::SetFinalPlayersCount() {
    const ZerirarCastleEvent& event = *zerirarCastleEvent;
    const bool isOldHand = Player().NumberOfZerirarCastleStart > event.NewPlayerThreshold;
    Climb().CurrentEventFinalParticipantsCount = GetRandomPlayerCountFromProbabilityMapping(
        isOldHand ? event.OldPlayerProabilityMappingRange : event.NewPlayerProabilityMappingRange);
}

int ZerirarCastleEventController::GetRandomPlayerCountFromProbabilityMapping(const List<PlayerProbabilityMapping>& bands) {
    const auto drawn = static_cast<float>(DrawShare());
    float sum = 0;
    for (const PlayerProbabilityMapping& band : bands)
        if ((sum += band.Probability) >= drawn) return Random::Range(band.MinPlayers, band.MaxPlayers + 1);
    return bands.empty() ? 1 : bands.front().MinPlayers;
}

// ---- After a level ----

bool ZerirarCastleEventController::DidPlayerComePostWin() { return LastLevel() && LastLevel()->HasWonLevel; }

bool ZerirarCastleEventController::IsZerirarProgressionAllowed() {
    return ServerDataConfig::Data()->CurrentData->HasUserStartedLevel || DidPlayerComePostWin();
}

// Without a definition no run could end, and a lost level would come back here for ever.
bool ZerirarCastleEventController::HasLevelToTake() {
    const auto progress = GetUserZerirarCastleEventProgress();
    const bool isClimbing = progress && progress->IsClimbing() && EventManager::Instance->GetZerirarCastleEvent();
    if (isClimbing && !DaviDailyPuzzleController::IsDaviPuzzleLevel() && IsZerirarProgressionAllowed()) return true;
    ServerDataConfig::Data()->CurrentData->HasUserStartedLevel = false;
    return false;
}

// The first four platforms thin out the field; the last two take it towards the number that was drawn at the start.
int ZerirarCastleEventController::GetNewPlayersCount() const {
    const int next = Climb().CurrentPlatform + 1, remaining = Climb().CurrentEventRemainingParticipantsCount;
    const auto without = [remaining](double least, double most) {
        return remaining - static_cast<int>(std::ceil((DrawShare() * (most - least) + least) * remaining));
    };
    if (next <= 2) return without(0.05, 0.15);
    if (next <= 4) return without(0.15, 0.25);
    if (next > ZERIRAR_CASTLE_PLATFORM_COUNT) return remaining;
    const int surplus = remaining - Climb().CurrentEventFinalParticipantsCount, half = surplus / 2;
    return remaining - static_cast<int>(DrawShare() * (surplus - half) + half);
}

// The step to the top waits for the landing.
void ZerirarCastleEventController::TakeLevel(bool isWon) {
    ServerDataConfig::Data()->CurrentData->HasUserStartedLevel = false;
    if (!Climb().HasJoined()) return;  // its time ran out a moment ago
    if (!isWon) return FailedEvent(false);
    if (Climb().CurrentPlatform >= ZERIRAR_CASTLE_PLATFORM_COUNT) return;
    ForgetWin();  // before the platform's reward saves the record
    ReachNextPlatform();
}

void ZerirarCastleEventController::ReachNextPlatform() {
    EventAnalytics::LogMilestoneCompletedEvent(*zerirarCastleEvent, ++Climb().CurrentPlatform);
    GiveOptionalRewardsForCurrentPlatform();
}

void ZerirarCastleEventController::GiveOptionalRewardsForCurrentPlatform() try {
    const int platform = Climb().CurrentPlatform;
    const auto found = zerirarCastleEvent->OptionalMilestonesByOrder.find(platform);
    if (found == zerirarCastleEvent->OptionalMilestonesByOrder.end()) return;
    const Milestone reward = found->second;
    Pay({{reward.MilestoneReward, reward.MilestoneRewardQuantity}});
    EventAnalytics::LogRewardClaimedEconomy(*zerirarCastleEvent,
                                            {reward.MilestoneReward, reward.MilestoneRewardQuantity, reward.MilestoneRewardType,
                                             EventManager::GetRewardCurrentCount(reward.MilestoneReward), 0.0f},
                                            platform);
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEventController.GiveOptionalRewardsForCurrentPlatform");
}

void ZerirarCastleEventController::WonLevelDuringEvent(int newPlayersCount, bool hasUserFailed) {
    ZerirarCastleEventUserProgress& climb = Climb();
    const int previous = std::exchange(climb.CurrentEventRemainingParticipantsCount, newPlayersCount);
    hasUserWonEvent = climb.HasUserWonEvent;
    ForgetWin();
    if (!hasUserFailed && ZerirarCastleManager::Instance) ZerirarCastleManager::Instance->AnimateRemainingParticipants(previous);
    if (!hasUserFailed && hasUserWonEvent && climb.CurrentPlatform == ZERIRAR_CASTLE_PLATFORM_COUNT)
        OneSave::Of([this] { WinEvent(); });
    UpdateEventIconProgress();
}

// ---- The end of a run ----

void ZerirarCastleEventController::WinEvent() {
    ReachNextPlatform();
    ZerirarCastleEventUserProgress& climb = Climb();
    climb.SetCurrentEventCoolOffPeriodEndTime(EventClock::Now().AddMinutes(zerirarCastleEvent->CoolOffPeriodAfterEventWin));
    climb.SetJoinTime(DateTime::Min);
    EventAnalytics::LogEventEndWithoutLevel(*zerirarCastleEvent, Words::ALL_MILESTONE_COMPLETE, ZERIRAR_CASTLE_LEVELS_TO_WIN,
                                            climb.CurrentEventFinalParticipantsCount);
    CoolOff(false, true);
}

void ZerirarCastleEventController::FailedEvent(bool failedBecauseOfTimer) {
    if (!zerirarCastleEvent) return;
    ZerirarCastleEventUserProgress& climb = Climb();
    EventAnalytics::LogEventEndWithoutLevel(*zerirarCastleEvent, failedBecauseOfTimer ? Words::TIME_COMPLETE : Words::FAILED,
                                            climb.CurrentPlatform, climb.CurrentEventRemainingParticipantsCount);
    climb.SetCurrentEventCoolOffPeriodEndTime(EventClock::Now().AddMinutes(zerirarCastleEvent->CoolOffPeriodAfterEventLose));
    climb.CurrentPlatform = 0;
    climb.HasUserWonEvent = climb.HasUserClaimedRewards = false;
    climb.SetJoinTime(DateTime::Min);
    climb.IsEventCycleTimeCompleted = failedBecauseOfTimer;
    UpdateEventIconProgress();
    CoolOff(failedBecauseOfTimer, false);
}

void ZerirarCastleEventController::CoolOff(bool failedBecauseOfTimer, bool wonInCurrentInstance) {
    if (Climb().IsEventOver())
        ResetEvent();
    else
        StartCooldownTimer(failedBecauseOfTimer, wonInCurrentInstance);
}

void ZerirarCastleEventController::ResetUserProgress() {
    ZerirarCastleEventUserProgress& climb = Climb();
    climb.HasSeenEventStartPopup = climb.IsEventStarted = false;
    climb.SetCurrentEventCoolOffPeriodEndTime(DateTime::Min);
    climb.CurrentEventFinalParticipantsCount = climb.CurrentPlatform = 0;
    climb.HasUserWonEvent = climb.HasUserClaimedRewards = climb.IsEventCycleTimeCompleted = hasUserWonEvent = false;
    climb.CurrentEventRemainingParticipantsCount = ZERIRAR_CASTLE_PARTICIPANTS;
    if (climb.IsEventOver()) climb.EventEndTimeInUTCString = climb.EventStartTimeInUTCString = "";
    UpdateEventIconProgress();
}
