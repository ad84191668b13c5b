#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Invites the player into the next stage of the train race.
class TrainRaceEntryPopup : public Component {
public:
    void OnBackButtonPressed() { NotBuiltYet(); }
};
