#pragma once

#include "engine/scene/Component.h"

// The number of a station on the bar at the top. It glows once the train has come there.
class TrainStationNumberIndicator : public Component {
public:
    Ref<SceneObject> Glow = InScene("Glow");

    void Enable() { Glow->SetActive(true); }
    void Disable() { Glow->SetActive(false); }
};
