#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/events/trainrace/TrainRaceUIController.h"

// The train race on the home screen.
class TrainRaceEventController : public Component {
public:
    static inline Ref<TrainRaceEventController> Instance;

    Ref<TrainRaceUIController> UIController;

    static void ResetEntryPopupSessionState() { NotBuiltYet(); }
    void OnDashboardLoaded() { NotBuiltYet(); }
    bool IsEventAssignedToUser() const { return NotBuiltYet(); }
    void PreloadStationAssets() { NotBuiltYet(); }
};
