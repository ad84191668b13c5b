#pragma once

#include "engine/scene/Component.h"

// Tells how many cards the talon still has.
class TalonCount : public Component {
private:
    void OnFrame() override;
    int shown = -1;
};
