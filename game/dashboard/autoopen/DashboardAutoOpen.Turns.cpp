#include <algorithm>

#include "engine/data/Problem.h"
#include "engine/time/Clock.h"
#include "engine/ui/Taps.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// How the popups take turns, and what the player may do meanwhile.

using namespace Constants::AnalyticsEvents;

ENLIST(Extends::AnotherFollows, DashboardAutoOpen::IsNextComing);

namespace {

constexpr double SecondsBetweenPopups = 0.25;
// How long a turn may keep the game busy with nothing to be seen of it.
constexpr double Patience = 30;

bool IsAnythingShown() {
    // The back key doesn't close the first three, so they aren't on the stack.
    if (Taps::Cover() || RewardShowTime::IsOn() || DashboardAutoOpen::TurnGoesOn.Any()) return true;
    return std::ranges::any_of(StackManager::Instance->Stacks, [](auto& screen) { return screen && screen->IsActiveInScene(); });
}

// It takes as long as the player or a server likes.
bool IsWaitingForOthers() {
    const ProcessConfig& game = *ProcessConfig::Instance;
    return game.IsAdDisplaying || game.IsPurchasing || game.IsDownloading || game.IsLogging || game.IsViewing ||
           game.IsSceneUpdating;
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
    if (isEventProcessing || !IsConfigured() || TurnGoesOn.Any()) return;
    if (Queue* queue = NextQueue())
        Open(*queue);
    else
        OnIdle();
} catch (...) {
    AnalyticsSDK::LogException("DequeEvent");
    ProcessConfig::Instance->ShouldAnimateButton = true;
}

void DashboardAutoOpen::Open(Queue& queue) {
    const AutoOpenPopupEvent& event = *queue.front();
    const char* label = &queue == &NondelayableAutoOpenEvents ? "NondelayableAutoOpenEvents"
                        : &queue == &DelayableAutoOpenEvents  ? "DelayableAutoOpenEvents"
                                                              : "SpecialAutoOpenEvents";
    AnalyticsSDK::LogActivityEvent(
        DEV_POPUP_EVENT,
        {.kingdom = "DequeEvent", .phylum = label, .analyticsClass = NameOf(event.popupName), .order = AnalyticsSDK::NowText()});
    queue.erase(queue.begin());
    StoreDelayed();
    isEventProcessing = true;
    CurrentEvent = &event;
    heldSince_ = stirredAt_ = Clock::RealNow();
    hasSettled_ = isCounted_ = false;
    OnTurnBegins();
    event.implementation();
    if (IsAnythingShown()) CountTowardLimit();
}

// Only what is seen: one that has nothing to show leaves its place in the visit to another.
void DashboardAutoOpen::CountTowardLimit() {
    if (isEventProcessing && !std::exchange(isCounted_, true)) nonDisplayablePopupSeenCount += CurrentEvent->isPopupEvent;
}

void DashboardAutoOpen::OnIdle() {
    ProcessConfig::Instance->ShouldAnimateButton = true;
    AnalyticsSDK::LogActivityEvent(DEV_POPUP_EVENT,
                                   {.kingdom = "DequeEvent", .phylum = "No Pending Events", .order = AnalyticsSDK::NowText()});
    CurrentEvent = nullptr;
    OnNothingPending();
}

// ---- The end of a turn ----

void DashboardAutoOpen::OnFrame() {
    if (!IsConfigured()) return;
    const double now = Clock::RealNow();
    const bool isShown = IsAnythingShown(), isWaiting = IsWaitingForOthers();
    const bool isAtRest = !isShown && !isWaiting && !ProcessConfig::IsBusy() && !PopupLazyLoader::IsLoading();
    if (isShown) CountTowardLimit();
    if (isShown || isWaiting || isAtRest) heldSince_ = now;
    if (isEventProcessing && now - heldSince_ > Patience) FreeHome();
    if (!isAtRest) stirredAt_ = now, hasSettled_ = false;
    if (now - stirredAt_ < SecondsBetweenPopups) return;

    const bool hasJustSettled = !std::exchange(hasSettled_, true);
    if (isEventProcessing) return OnEventComplete();
    if (hasJustSettled) RevalidatePopups();
    if (NextQueue()) DequeEvent();
}

void DashboardAutoOpen::OnEventComplete() try {
    isEventProcessing = false;
    AnalyticsSDK::LogActivityEvent(DEV_POPUP_EVENT, {.kingdom = "OnEventComplete", .order = AnalyticsSDK::NowText()});
    RevalidatePopups();
    DequeEvent();
} catch (...) {
    AnalyticsSDK::LogException("OnEventComplete");
}

// What a popup has left busy must not keep the icons dead for the rest of the visit.
void DashboardAutoOpen::FreeHome() {
    ReportProblem("DashboardAutoOpen", NameOf(CurrentEvent->popupName) + " left the home screen busy");
    ProcessConfig::Instance->ResetProcess();
    InputLock::EndAll();
    heldSince_ = Clock::RealNow();
}

bool DashboardAutoOpen::IsCurrent(PopupName popupName) {
    return Instance && Instance->CurrentEvent && Instance->CurrentEvent->popupName == popupName;
}

bool DashboardAutoOpen::IsAnyCurrent(Names names) { return std::ranges::any_of(names, IsCurrent); }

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
        AnalyticsSDK::LogActivityEvent(DEV_EVENT, {.kingdom = "CheckIsEventSkipable", .phylum = reason, .value2 = now});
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
        AnalyticsSDK::LogActivityEvent(DEV_EXCEPTION_EVENT, {.kingdom = "CheckIsEventSkipable",
                                                             .phylum = "Exception",
                                                             .analyticsClass = missing.what(),
                                                             .order = AnalyticsSDK::NowText()});
        return EventStatus::STOPPED;
    }
}

void DashboardAutoOpen::SkipEventProgress() {
    const bool isShowCutShort = CurrentEvent && !IsUnskipable(CurrentEvent);
    if (isSkipped || (!isShowCutShort && DelayableAutoOpenEvents.empty())) return;
    isSkipped = true;
    AnalyticsSDK::LogActivityEvent(DEV_EVENT, {.kingdom = "SkipProgress", .phylum = AnalyticsSDK::NowText()});
    ProcessConfig::Instance->ShouldAnimateButton = true;

    const bool isBeforeLevel =
        IsCurrent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP) || IsCurrent(PopupName::PRE_DAVI_LEVEL_AUTO_OPEN_POPUP);
    if (CurrentEvent && !isBeforeLevel) NondelayableSpecialAutoOpenEvents.clear();
    LogPopupDelayEvent();
    SkippedAutoOpenEvents = std::exchange(DelayableAutoOpenEvents, {});
    nonDisplayablePopupSeenCount = DisplayLimit();
}
