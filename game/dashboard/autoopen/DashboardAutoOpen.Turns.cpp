#include <algorithm>

#include "engine/data/Problem.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/autoopen/Report.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// How the popups take turns, and what the player may do meanwhile.

using namespace AutoOpenReport;
using namespace Constants::AnalyticsEvents;

ENLIST(Extends::AnotherFollows, DashboardAutoOpen::IsNextComing);

namespace {

constexpr double SecondsBetweenPopups = 0.25;
// How long a turn may go on with nothing to be seen of it, in an idle and in a busy game.
constexpr int IdlePatience = 5, BusyPatience = 30;

bool IsScreenOpen() {
    if (RewardShowTime::IsOn()) return true;  // the back key doesn't close those, so they aren't on the stack
    return std::ranges::any_of(StackManager::Instance->Stacks, [](auto& screen) { return screen && screen->IsActiveInScene(); });
}

// It takes as long as the player or a server likes.
bool IsWaitingForOthers() {
    const ProcessConfig& game = *ProcessConfig::Instance;
    return game.IsAdDisplaying || game.IsPurchasing || game.IsDownloading || game.IsLogging || game.IsViewing;
}

bool IsUnskipable(const AutoOpenPopupEvent* event) { return !DashboardAutoOpen::IsPopupSkipable(event->popupName); }

}

// ---- Opening ----

int DashboardAutoOpen::DisplayLimit() const {
    const auto limit = triggerNameDisplayLimitMapping.find(NameOf(CurrentTrigger));
    return limit == triggerNameDisplayLimitMapping.end() ? 0 : limit->second;
}

DashboardAutoOpen::Queue* DashboardAutoOpen::NextQueue() {
    if (!NondelayableAutoOpenEvents.empty()) return &NondelayableAutoOpenEvents;
    const bool hasRoom =
        triggerNameDisplayLimitMapping.contains(NameOf(CurrentTrigger)) && nonDisplayablePopupSeenCount < DisplayLimit();
    if (!DelayableAutoOpenEvents.empty() && hasRoom) return &DelayableAutoOpenEvents;
    return NondelayableSpecialAutoOpenEvents.empty() ? nullptr : &NondelayableSpecialAutoOpenEvents;
}

void DashboardAutoOpen::DequeEvent() try {
    if (isEventProcessing || !IsConfigured() || Postponed.Any()) return;
    if (Queue* queue = NextQueue())
        Open(*queue);
    else
        OnIdle();
} catch (...) {
    AnalyticsSDK::LogException("DequeEvent");
    ProcessConfig::Instance->ShouldAnimateButton = true;
    InputController::Instance->EnableInput();
    if (std::exchange(CurrentEvent, nullptr)) OnEventComplete();  // that popup is dropped; the others still come
}

void DashboardAutoOpen::Open(Queue& queue) {
    const AutoOpenPopupEvent& event = *queue.front();
    const char* label = &queue == &NondelayableAutoOpenEvents ? "NondelayableAutoOpenEvents"
                        : &queue == &DelayableAutoOpenEvents  ? "DelayableAutoOpenEvents"
                                                              : "SpecialAutoOpenEvents";
    Send(DEV_POPUP_EVENT, "DequeEvent", label, NameOf(event.popupName), AnalyticsSDK::NowText());
    queue.erase(queue.begin());
    StoreDelayed();
    nonDisplayablePopupSeenCount += event.isPopupEvent;
    isEventProcessing = true;
    CurrentEvent = &event;
    Run(WatchTurn(++turn_));
    OnTurnBegins();
    event.implementation();
}

void DashboardAutoOpen::OnIdle() {
    ProcessConfig::Instance->ShouldAnimateButton = true;
    Send(DEV_POPUP_EVENT, "DequeEvent", "No Pending Events", std::nullopt, AnalyticsSDK::NowText());
    CurrentEvent = nullptr;
    InputController::Instance->EnableInput();
    OnNothingPending();
}

// ---- Giving the turn back ----

void DashboardAutoOpen::OnEventComplete() {
    if (IsOn() && std::exchange(endingTurn_, turn_) != turn_) Run(EndTurn(turn_));
}

Task<> DashboardAutoOpen::EndTurn(int turn) try {
    co_await RealSeconds(SecondsBetweenPopups);
    const auto wouldCover = [this, turn] { return turn == turn_ && isEventProcessing && NextQueue() && IsScreenOpen(); };
    while (wouldCover()) {
        InputController::Instance->EnableInput();
        while (wouldCover()) co_await RealSeconds(SecondsBetweenPopups);
        co_await RealSeconds(SecondsBetweenPopups);
    }
    if (turn != turn_) co_return;
    endingTurn_.reset();
    isEventProcessing = false;
    Send(DEV_POPUP_EVENT, "OnEventComplete", std::nullopt, std::nullopt, AnalyticsSDK::NowText());
    RevalidatePopups();
    DequeEvent();
} catch (...) {
    AnalyticsSDK::LogException("OnEventComplete");
}

// A popup that failed to load, was destroyed or forgot to answer must not leave the icons dead for the rest of the visit.
Task<> DashboardAutoOpen::WatchTurn(int turn) {
    for (int unseen = 0, idle = 0; unseen < BusyPatience && idle < IdlePatience;) {
        co_await RealSeconds(1);
        const ProcessConfig& game = *ProcessConfig::Instance;
        if (turn != turn_ || !isEventProcessing || endingTurn_ == turn || game.IsSceneUpdating) co_return;
        unseen = IsScreenOpen() || IsWaitingForOthers() || TurnGoesOn.Any() ? 0 : unseen + 1;
        idle = unseen == 0 || game.InProcess(false) ? 0 : idle + 1;
    }
    ReportProblem("DashboardAutoOpen", NameOf(CurrentEvent->popupName) + " did not give its turn back");
    InputController::Instance->EnableInput();
    OnEventComplete();
}

void DashboardAutoOpen::GoOn() {
    if (Instance) Instance->OnEventComplete();
}

void DashboardAutoOpen::PassTurn() {
    if (Instance) --Instance->nonDisplayablePopupSeenCount;
    GoOn();
}

bool DashboardAutoOpen::IsCurrent(PopupName popupName) {
    return Instance && Instance->CurrentEvent && Instance->CurrentEvent->popupName == popupName;
}

bool DashboardAutoOpen::IsAnyCurrent(Names names) { return std::ranges::any_of(names, IsCurrent); }

bool DashboardAutoOpen::GiveTurnBack(Names names) {
    const bool hasTurn = IsAnyCurrent(names);
    if (hasTurn) GoOn();
    return hasTurn;
}

std::function<void()> DashboardAutoOpen::GoOnIfCurrent(Names names) {
    return [hasTurn = IsAnyCurrent(names)] {
        if (hasTurn) GoOn();
    };
}

void DashboardAutoOpen::GoOnOrRevalidate(Names names) {
    if (!GiveTurnBack(names) && Instance) Instance->RevalidateAndShow();
}

// ---- May the player do something else? ----

bool DashboardAutoOpen::IsHomeBusy() { return ProcessConfig::IsBusy() || (Instance && Instance->CheckAnyEventPending()); }

bool DashboardAutoOpen::CheckAnyEventPending() const {
    return CheckPendingPopup(false) || !NondelayableSpecialAutoOpenEvents.empty();
}

bool DashboardAutoOpen::CheckIfAnyEventPending() const {
    return !IsConfigured() || !NondelayableAutoOpenEvents.empty() || !DelayableAutoOpenEvents.empty();
}

bool DashboardAutoOpen::CheckPendingPopup(bool ignoreSkipPopup) const {
    if (!ignoreSkipPopup) return !IsConfigured() || !NondelayableAutoOpenEvents.empty() || isEventProcessing;
    return CheckIsPendingNonDelayablePopup(true) || (isEventProcessing && (!CurrentEvent || IsUnskipable(CurrentEvent)));
}

bool DashboardAutoOpen::CheckIsPendingNonDelayablePopup(bool shouldCheckSkipablePopup) const {
    return shouldCheckSkipablePopup ? std::ranges::any_of(NondelayableAutoOpenEvents, IsUnskipable)
                                    : !NondelayableAutoOpenEvents.empty();
}

bool DashboardAutoOpen::IsPopupSkipable(PopupName popupName) {
    return popupName == PopupName::CHECK_EVENT_PROGRESS || popupName == PopupName::LEVEL_COMPLETE_REWARD;
}

EventStatus DashboardAutoOpen::GetEventStatus() const {
    const auto report = [](std::string reason) {
        const auto now = static_cast<float>(AnalyticsSDK::Now());
        AnalyticsSDK::LogActivityEvent(DEV_EVENT,
                                       AnalyticsSDK::GetProperties("CheckIsEventSkipable", reason, {}, {}, {}, {}, now));
    };
    try {
        const bool hasRewards = HasEventRewards();
        if (const auto first = std::ranges::find_if(NondelayableAutoOpenEvents, IsUnskipable);
            first != NondelayableAutoOpenEvents.end()) {
            report(NameOf((*first)->popupName));
            return EventStatus::RUNNING;
        }
        if (hasRewards) return EventStatus::RUNNING;
        if (!CurrentEvent || IsUnskipable(CurrentEvent)) return EventStatus::STOPPED;
        report("has no rewards");
        return EventStatus::SKIPPABLE;
    } catch (const MissingReference& missing) {
        Send(DEV_EXCEPTION_EVENT, "CheckIsEventSkipable", "Exception", missing.what(), AnalyticsSDK::NowText());
        return EventStatus::STOPPED;
    }
}

void DashboardAutoOpen::SkipEventProgress() {
    const bool isShowCutShort = CurrentEvent && !IsUnskipable(CurrentEvent);
    if (isSkipped || (!isShowCutShort && DelayableAutoOpenEvents.empty())) return;
    isSkipped = true;
    Send(DEV_EVENT, "SkipProgress", AnalyticsSDK::NowText());
    ProcessConfig::Instance->ShouldAnimateButton = true;

    const bool isBeforeLevel =
        IsCurrent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP) || IsCurrent(PopupName::PRE_DAVI_LEVEL_AUTO_OPEN_POPUP);
    if (CurrentEvent && !isBeforeLevel) NondelayableSpecialAutoOpenEvents.clear();
    LogPopupDelayEvent();
    SkippedAutoOpenEvents = std::exchange(DelayableAutoOpenEvents, {});
    nonDisplayablePopupSeenCount = DisplayLimit();
}
