#pragma once

#include "game/events/EventBase.h"

// An evening in which watched adverts open packs.
struct MovieNightEvent : EventBase {};
