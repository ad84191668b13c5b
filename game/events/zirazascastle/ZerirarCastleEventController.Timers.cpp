#include "game/events/zirazascastle/ZerirarCastleEventController.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleManager.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/ProcessConfig.h"

// The run's time, the cool-off after it, and the one text that tells of both.

using Controller = ZerirarCastleEventController;
using Extensions::FormatTimeSpan;

static std::string StartText() { return LocalizationData::GetLocalizedString(Localize::EVENT_ICON_START_TEXT); }
static std::string FirstText(TimeSpan left) { return left > TimeSpan() ? FormatTimeSpan(left) : ""; }
static void StopListening(int& listener) { UnbiasedTime::OnTimeUpdate.Remove(std::exchange(listener, 0)); }

void Controller::Listen(int& listener, void (Controller::*tick)()) {
    StopListening(listener);
    listener = UnbiasedTime::Instance()->OnTimeUpdate.Add(this, tick);
}

void Controller::UnsubscribeTimers() {
    StopListening(runListener_);
    StopListening(eventListener_);
}

// ---- The run ----

void Controller::StartTimer() {
    const auto progress = GetUserZerirarCastleEventProgress();
    if (!progress->HasJoined() || progress->EventEndTimeInUTCString.empty()) zerirarCastleEvent->JoinEvent();
    isEventTimerOn = progress->IsEventStarted = true;
    SetTimerText(FirstText(zerirarCastleEvent->RemainingPlayableEventTime()));
    AnimateIcon(true);
    Listen(runListener_, &Controller::OnTimeUpdate);
}

void Controller::OnTimeUpdate() {
    if (!EventTimer::MayTick() || !isEventTimerOn || !zerirarCastleEvent) return;
    const TimeSpan left = zerirarCastleEvent->RemainingPlayableEventTime();
    if (left > TimeSpan()) return SetTimerText(FormatTimeSpan(left));

    isEventTimerOn = false;
    SetTimerText(EventTimer::FinishedText());
    const auto progress = GetUserZerirarCastleEventProgress();
    const bool isLastWinWaiting =
        progress->CurrentPlatform == Constants::Size::ZERIRAR_CASTLE_PLATFORM_COUNT && DidPlayerComePostWin();
    if (!progress->IsCooldownTimerRunning() && !isLastWinWaiting) FailedEvent(true);
}

void Controller::ResetEvent() {
    StopListening(runListener_);
    SetTimerText(EventTimer::FinishedText());
}

// ---- The cool-off ----

void Controller::StartCooldownTimer(bool failedBecauseOfTimer, bool wonInCurrentInstance) {
    const auto progress = GetUserZerirarCastleEventProgress();
    isEventTimerOn = false;
    isEventCycleIntervalRunning = failedBecauseOfTimer;
    isCooldownTimerRunning = !failedBecauseOfTimer;
    cooldownEndTime = progress->CurrentEventCoolOffPeriodEndTime();
    hasUserWonEvent = progress->HasUserWonEvent;
    SetTimerText(FirstText(RemainingCooldownTime()));
    ToggleEventIconVisibilty(!hasUserWonEvent || wonInCurrentInstance);
    AnimateIcon(false);
    Listen(runListener_, &Controller::OnCooldownTimeUpdate);
}

TimeSpan Controller::RemainingCooldownTime() const { return std::max(cooldownEndTime - EventClock::Now(), TimeSpan()); }

void Controller::SeenEventCycleCompleteTime() {
    GetUserZerirarCastleEventProgress()->IsEventCycleTimeCompleted = false;
    isCooldownTimerRunning = true;
    isEventCycleIntervalRunning = false;
}

void Controller::OnCooldownTimeUpdate() {
    const char* step = "cp1";
    try {
        const bool isCooling = isCooldownTimerRunning || isEventCycleIntervalRunning;
        if (!EventTimer::MayTick() || !ProcessConfig::IsDashboardSceneActive() || !isCooling) return;
        if (const TimeSpan left = RemainingCooldownTime(); left > TimeSpan()) return SetTimerText(FormatTimeSpan(left));
        if (GetUserZerirarCastleEventProgress()->IsPrizeOwed()) return;  // the reset would take it away

        step = "cp5";
        isCooldownTimerRunning = isEventCycleIntervalRunning = false;
        ShowNotification(true);
        ResetUserProgress();
        step = "cp10";
        ToggleEventIconVisibilty(true);
        SetTimerText(StartText());
        step = "cp15";
        ZerirarCastleEventScreens::Instance->RenewOpenStartMOTD();
    } catch (...) {
        AnalyticsSDK::LogException("OnCooldownTimeUpdate", step);
    }
}

// ---- The texts ----

void Controller::SetTimerText(const std::string& text) {
    if (const auto& screens = ZerirarCastleEventScreens::Instance) {
        screens->CurrentEventCycleTimeHandler(isEventCycleIntervalRunning || hasUserWonEvent ? EventTimer::FinishedText() : text);
        screens->CooldownTimeHandler(text);
    }
    const bool isOfRun = !isCooldownTimerRunning && !isEventCycleIntervalRunning && !text.empty();
    if (isOfRun && ZerirarCastleManager::Instance) ZerirarCastleManager::Instance->TimerHandler(text);
    if (text == StartText()) Listen(eventListener_, &Controller::OnEventTimeUpdate);
    timerText = text;
}

std::string Controller::GetEventRemainingTime() const {
    return EventTimer::TextOf(GetUserZerirarCastleEventProgress()->TimeLeft());
}

void Controller::OnEventTimeUpdate() {
    const std::string text = GetUserZerirarCastleEventProgress() ? GetEventRemainingTime() : EventTimer::FinishedText();
    if (text != EventTimer::FinishedText()) return ZerirarCastleEventScreens::Instance->EventTimeHandler(text);
    StopListening(eventListener_);
    ZerirarCastleEventScreens::Instance->OnEventOver();
}
