#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// A card that jumps across the screen when a level is won.
class JumpingCard : public Component {
public:
    void SetData(const std::string& /*sprite*/, Vector3 /*Target*/) { NotBuiltYet(); }
};
