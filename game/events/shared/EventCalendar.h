#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/IEvent.h"

// For events that run by dates, as the weeks of the jigsaw and the seasons of the stamps do. Each run has a Start() and an End(),
// as a wall clock shows them in whichever zone the event names.
namespace EventCalendar {

DateTime ReadStart(const std::string& date, const std::string& time);  // "2026-03-09", "10:00"; throws for anything else
DateTime InUtc(DateTime wallClock, TimeZoneType zone);
bool IsOpen(const IEvent& event);  // for the player: a run that has begun ends when it was to end

template <class Run>
Shared<Run> NextToStart(const List<Shared<Run>>& runs, DateTime now) {
    Shared<Run> next;
    for (const Shared<Run>& run : runs)
        if (run->Start() > now && (!next || run->Start() < next->Start())) next = run;
    return next;
}

// The one that runs, else the next to start, else the first. None in an empty calendar.
template <class Run>
Shared<Run> RunningOrNearest(const List<Shared<Run>>& runs, DateTime now) {
    if (const auto running = runs.Find([now](const auto& run) { return run->Start() <= now && now <= run->End(); }))
        return running;
    const Shared<Run> next = NextToStart(runs, now);
    return next || runs.empty() ? next : runs.front();
}

}
