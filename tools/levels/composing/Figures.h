#pragma once

#include <string>

#include "tools/levels/Shapes.h"
#include "tools/levels/composing/Dice.h"

// The composer's vocabulary. Each call gives another one, centred; not every one looks good or fits, which is found out later.
struct Figure {
    std::string Name;
    Shape Cards;
    float Margin = 0;  // that it needs around its cards
};

Figure MiddleFigure(Dice& dice);  // its own mirror image
Figure SideFigure(Dice& dice);    // for the left side; it may lean
Figure BroadFigure(Dice& dice);   // fills a table by itself
