#pragma once

#include "engine/data/List.h"
#include "game/events/EventBase.h"

// For events that run several times a week: each instance is a schedule, and the event adopts the one that applies.
namespace WeeklyInstances {

// The one that runs now, else the next to start this week (which ends with Saturday), else the first. None after a failure.
Shared<EventBase> GetRunningOrNearestEvent(const IEvent& event, const List<Shared<EventBase>>& instances);
// A player stays in the instance that the progress record names. Tells which was adopted, if any.
Shared<EventBase> Adopt(IEvent& event, const List<Shared<EventBase>>& instances);

}
