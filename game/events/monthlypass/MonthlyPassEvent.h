#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/events/EventBase.h"
#include "game/events/Milestone.h"

// A month of milestones on a free and a paid track.
struct MonthlyPassEvent : EventBase {
    List<Milestone> XLMilestones;

    int BonusBankMaxLimit() const { return NotBuiltYet(); }
    TimeSpan RemainingPlayableEventTime1() const { return NotBuiltYet(); }

    FIELDS_AFTER(EventBase, XLMilestones)
};
