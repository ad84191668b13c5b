#pragma once

#include "engine/scene/Component.h"

// A reward on the streak meter.
class StreakReward : public Component {
public:
    Setting<int> ID{"ID"};        // 0 coins, 1 extra cards, 2 a wild card, 3 a chest
    Setting<int> Value{"Value"};  // coins or cards
};
