#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/events/EventBase.h"

struct StampCollectionInstance;

// A season in which envelopes fill an album of stamps.
struct StampCollectionEvent : EventBase {
    int EventForeshadowLevel = 0;

    Shared<StampCollectionInstance> GetRunningOrNearestEvent() const { return NotBuiltYet(); }

    FIELDS_AFTER(EventBase, EventForeshadowLevel)
};
