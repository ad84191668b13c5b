#pragma once

#include "engine/scene/Component.h"
#include "game/cards/ShielType.h"

// The gem on a card, or the shield that waits for gems.
class GemCard : public Component {
public:
    bool IsBlocker = false;  // the shield still holds
    ShielType shielType = ShielType::FiveGemShield;
};
