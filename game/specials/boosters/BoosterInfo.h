#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Tells what the boosters do.
class BoosterInfo : public Component {
public:
    void UpdateBoosterInfo() { NotBuiltYet(); }
};
