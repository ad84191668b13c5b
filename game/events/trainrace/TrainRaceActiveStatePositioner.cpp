#include "engine/scene/Component.h"
#include "game/events/trainrace/Guarded.h"

// Makes room for the train race's things: its object has one place while the event runs, also between stations, and another
// while it doesn't.
class TrainRaceActiveStatePositioner : public Component {
    void OnEnable() override {
        const bool runs = TrainRaceLogic::WithRace(
            "TrainRaceActiveStatePositioner.IsTrainRaceActive",
            [](TrainRaceEvent& race, TrainRaceLogic::Progress& progress) { return race.IsEnabled && !progress.IsEventOver(); });
        Object().SetPosition(Vector3(runs ? positionWhenActive.Get() : positionWhenInactive.Get()));
    }

    Setting<Vector2> positionWhenActive{"positionWhenActive"}, positionWhenInactive{"positionWhenInactive"};
};
COMPONENT(TrainRaceActiveStatePositioner);
