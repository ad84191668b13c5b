#pragma once

#include <optional>

#include "tools/levels/composing/Figures.h"

// What a table has room for.
struct Room {
    float LeastWidth, MostWidth;
    int LeastCards, MostCards;
};

// Figures side by side, the right half the mirror image of the left. Nothing when the dice chose what doesn't fit the room.
// `first` stands in for one of the figures; its cards get the first slots, and those of its mirror image the next.
std::optional<Figure> ComposeTable(Dice& dice, const Room& room, const Figure* first = nullptr);
