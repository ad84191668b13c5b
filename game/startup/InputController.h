#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Holds back all taps while something must not be interrupted.
class InputController : public Component {
public:
    static inline Ref<InputController> Instance;

    void EnableInput() { NotBuiltYet(); }
};
