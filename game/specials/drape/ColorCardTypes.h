#pragma once

#include "engine/data/Enum.h"

// The cloth over a card: a card of its suit lifts it, or one of either suit.
ENUM(ColorCardTypes, NONE, Spades, Diamonds, Hearts, Clubs, ClubsandSpades, DiamondsandHearts)
