#pragma once

#include "engine/scene/Component.h"

// The race ticket on the level's streak meter, and its flights to the wallet and back.
class TrainRaceStreakMeterOverlay : public Component {
public:
    static inline bool IsTicketAnimationInFlight = false;
};
