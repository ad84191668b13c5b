#pragma once

#include "engine/scene/Component.h"
#include "game/startup/UserType.h"

// What the whole game is busy with, and which economy the player lives in.
class ProcessConfig : public Component {
public:
    static inline Ref<ProcessConfig> Instance;

    UserType userType = UserType::NO_BUY_IN;
};
