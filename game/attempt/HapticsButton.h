#pragma once

#include "engine/scene/Component.h"

// Switches the phone's vibration on and off. It stands on a kit/Toggle that calls ToggleSprite.
class HapticsButton : public Component {
public:
    void ToggleSprite();

private:
    void OnStart() override;
};
