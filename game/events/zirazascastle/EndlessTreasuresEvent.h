#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/EventBase.h"

struct EndlessPack {
    std::string PackId;  // the product that sells it; empty for a free one

    FIELDS(PackId)
};

// A chain of packs, free and paid, that are taken in turn.
struct EndlessTreasuresEvent : EventBase {
    List<EndlessPack> EndlessPacks;

    FIELDS_AFTER(EventBase, EndlessPacks)
};
