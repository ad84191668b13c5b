#include "game/events/shared/WeeklyInstances.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/IEventUserProgress.h"

namespace WeeklyInstances {

Shared<EventBase> GetRunningOrNearestEvent(const IEvent& event, const List<Shared<EventBase>>& instances) try {
    const DateTime now = event.Now();
    Shared<EventBase> nearest = instances.empty() ? nullptr : instances.front();
    DateTime nearestStart = now.Date().AddDays(7 - static_cast<int>(now.Weekday()));
    for (const Shared<EventBase>& instance : instances) {
        const DateTime start = instance->LastWeeklyStart(now), nextStart = start.AddDays(7);
        if (now <= start + instance->Length()) return instance;
        if (nextStart < nearestStart) nearest = instance, nearestStart = nextStart;
    }
    return nearest;
} catch (...) {
    AnalyticsSDK::LogException("GetRunningOrNearestEvent");
    return nullptr;
}

Shared<EventBase> Adopt(IEvent& event, const List<Shared<EventBase>>& instances) {
    const Shared<IEventUserProgress> run = EventManager::StoredProgress(event.Id);
    Shared<EventBase> chosen;
    if (run && run->EventInstanceId != 0) {
        for (const Shared<EventBase>& instance : instances)
            if (instance->EventInstanceId == run->EventInstanceId) chosen = instance;
    } else {
        chosen = GetRunningOrNearestEvent(event, instances);
    }
    if (!chosen) return nullptr;
    event.EventInstanceId = chosen->EventInstanceId;
    event.StartDay = chosen->StartDay;
    event.StartTime = chosen->StartTime;
    event.Duration = chosen->Duration;
    event.PlayableDuration = chosen->PlayableDuration;
    event.DurationInMins = chosen->DurationInMins;
    event.PlayableDurationInMins = chosen->PlayableDurationInMins;
    return chosen;
}

}
