#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

using namespace Constants::Event;

// ---- An event's time ----

double EventManager::CalculateHoursSinceLastOccurrence(const IEvent& event) try {
    const DateTime now = event.Now();
    return (now - event.LastWeeklyStart(now)).TotalHours();
} catch (...) {
    event.ReportUnreadableStart("EventManager.CalculateHoursSinceLastOccurrence");
    return -1;
}

bool EventManager::IsWithinTimeRange(const IEvent& event) { return event.IsWithinTimeRange(); }
bool EventManager::IsActiveAsPerTimer(const IEvent& event) { return event.Id == MonthlyPass::Id || IsWithinTimeRange(event); }

bool EventManager::ShouldShowEventAfterTimeOver(const IEvent& event) {
    const Shared<IEventUserProgress> run = StoredProgress(event.Id);
    return run && !run->Id.empty() && event.StaysAfterItsTime(*run);
}

bool EventManager::ShouldHideJigsawAfterEventComplete(const IEvent& event) try {
    const auto& jigsaw = dynamic_cast<const JigsawPuzzleEvent&>(event);
    const auto run = event.UserProgress.As<JigsawPuzzleEventUserProgress>();
    if (!run || !jigsaw.HasUserCompletedAllPuzzles()) return false;
    const auto completed = DateTime::Parse(run->AllPuzzlesCompletedTimeInUTCString, Constants::Time::Format::DATE_TIME);
    return completed && *completed != DateTime::Min &&
           EventClock::UtcNow() >= completed->AddMinutes(jigsaw.ShowEventAfterCompleteForTime);
} catch (...) {
    AnalyticsSDK::LogException("EventManager.ShouldHideJigsawAfterEventComplete");
    return false;
}

bool EventManager::ShouldHideEventAfterComplete(const IEvent& event) {
    return event.Id == JigsawPuzzle::Id && ShouldHideJigsawAfterEventComplete(event) && !ShouldStartXLEvent(event);
}

// ---- The running list ----

bool EventManager::IsEventRunning(const std::string& id) const try {
    const Shared<IEvent> event = FindRunning(id);
    return event && event->IsPlayed();
} catch (...) {
    AnalyticsSDK::LogException("EventManager.IsEventRunning");
    return false;
}

bool EventManager::IsUnlocked(const IEvent& event) {
    return event.IsEnabled && ServerDataConfig::CurrentLevelIndex() >= event.LevelStart;
}

// Whoever takes part in an event that pays at its end keeps it until then, whatever the designers have changed since.
bool EventManager::OwesReward(const IEvent& event) {
    const Shared<IEventUserProgress> run = StoredProgress(event.Id);
    const bool paysAtItsEnd = event.IsEventReward || event.PaysByRank();
    return paysAtItsEnd && run && run->IsEventStarted && !run->IsEventCompleted;
}

bool EventManager::ShouldRun(const IEvent& event) {
    if (!TimeManager::Instance->IsTimeReliable() || ShouldHideEventAfterComplete(event)) return false;
    const bool isCompleted = event.UserProgress && event.UserProgress->IsEventCompleted;
    const bool isOpen = IsUnlocked(event) && (IsWithinTimeRange(event) || ShouldShowEventAfterTimeOver(event));
    return (isOpen && !isCompleted) || OwesReward(event);
}

bool EventManager::MayEnter(const IEvent& event) {
    const bool isBegun = event.UserProgress && event.UserProgress->IsEventStarted;
    return ShouldRun(event) && (isBegun || event.CheckEntryCondition());
}

// Those who hear of a change may ask for another pass at once, so the lists are walked as copies.
void EventManager::VerifyRunningEvents() {
    for (const Shared<IEvent>& event : Events(AllEvents)) try {
            Verify(event);
        } catch (...) {
            AnalyticsSDK::LogException("EventManager.VerifyRunningEvents", event->Id);
        }
}

void EventManager::Verify(const Shared<IEvent>& event) {
    event->SetInstanceDetails();
    if (!ShouldRun(*event)) {
        if (CurrentRunningEvents.Remove(event) && event->IconSide == IconSide::Top) OnTopBarDisabled();
    } else if (!FindRunning(event->Id) && MayEnter(*event)) {
        CurrentRunningEvents.Add(event);
        event->UpdateDataForEvent();
        if (event->IconSide == IconSide::Top) OnTopBarEnabled();
    }
}

void EventManager::HideRunningEvents() {
    for (const Shared<IEvent>& event : Events(CurrentRunningEvents))
        if (event->IconSide == IconSide::Top) OnTopBarDisabled();
    CurrentRunningEvents.clear();
}

void EventManager::DisableEvents() {
    if (FindRunning(MonthlyPass::Id)) OnMonthlyPassDisabled();
    CurrentRunningEvents.clear();
}

void EventManager::OrderEvents(Events events) {
    std::ranges::stable_sort(events, {},
                             [](const Shared<IEvent>& event) { return std::pair(event->IconSide, event->IconPriorityOrder); });
    CurrentRunningEvents = std::move(events);
}
