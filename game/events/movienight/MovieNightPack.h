#pragma once

#include "game/events/shared/EventPack.h"

// One pack on the track of the movie night: its reward and the tickets it adds.
struct MovieNightPack : EventPack {
    int TicketCount = 0;

    FIELDS_AFTER(EventPack, TicketCount)
};
