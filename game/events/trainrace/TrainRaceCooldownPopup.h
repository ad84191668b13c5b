#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The wait before the next train race.
class TrainRaceCooldownPopup : public Component {
public:
    void OnBackButtonPressed() { NotBuiltYet(); }
};
