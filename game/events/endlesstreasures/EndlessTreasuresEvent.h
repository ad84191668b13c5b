#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/EventBase.h"

ENUM(EndlessPacksRewardType, FREE, PAID, AD)

struct EndlessPack {
    std::string PackId;  // the product that sells it; empty for a free one
    EndlessPacksRewardType PaymentType = EndlessPacksRewardType::FREE;

    bool IsPaid() const { return PaymentType == EndlessPacksRewardType::PAID; }

    FIELDS(PackId, PaymentType)
};

// A chain of packs, free and paid, that are taken in turn.
struct EndlessTreasuresEvent : EventBase {
    List<EndlessPack> EndlessPacks;

    FIELDS_AFTER(EventBase, EndlessPacks)
};
