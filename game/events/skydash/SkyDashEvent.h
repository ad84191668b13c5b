#pragma once

#include "game/events/EventBase.h"
#include "game/events/Milestone.h"

// A run along pillars, one for each level won in a row.
struct SkyDashEvent : EventBase {
    List<Milestone> XLMilestones;

    FIELDS_AFTER(EventBase, XLMilestones)
};
