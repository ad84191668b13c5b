#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/events/trainrace/TrainRaceCooldownPopup.h"
#include "game/events/trainrace/TrainRaceEntryPopup.h"

// Opens and closes the popups of the train race.
class TrainRaceUIController : public Component {
public:
    Ref<TrainRaceEntryPopup> EntryPopup;
    Ref<TrainRaceCooldownPopup> CooldownPopup;

    void CloseHowToPlayFromBack() { NotBuiltYet(); }
};
