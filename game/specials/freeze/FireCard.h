#pragma once

#include "game/cards/Special.h"

// A card of the talon that thaws a frozen card once it is drawn, and is gone.
class FireCard : public Special {
public:
    static void Set_Fire_Card(Card& card);

private:
    std::string Face(bool isKnown) const override;
};
