#pragma once

#include <string>

#include "tools/levels/Levels.h"

// The table between the top bar and the talon, in the table's own units.
constexpr float TableLeft = -650, TableRight = 650, TableBottom = -190, TableTop = 262;
constexpr float BasketRight = -320;  // a balloon basket hangs left of this
constexpr float DoubleCardSize = 1.35f;
constexpr float CloudMargin = 40;  // by which a cloud reaches beyond its cards

// The middle of the table, and its cards with their final places and sizes.
Shape Placed(const Level& level);

// The whole layout except for its talon: where the cards lie and which cover which.
Data LayOut(const Level& level);

// What looks wrong: cards off the table, hidden ones, and neighbours that barely touch.
std::vector<std::string> Blemishes(const Level& level);

// The document for content/levels, one member a line and without those that have nothing to say.
std::string Document(const Level& level, const Data& layout);
