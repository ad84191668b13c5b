#pragma once

#include "engine/scene/Component.h"

// Switches the hints on the table on and off. It stands on a kit/Toggle that calls ToggleSprite.
class HintButton : public Component {
public:
    void ToggleSprite();

private:
    void OnStart() override;
};
