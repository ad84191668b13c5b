#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Counts down to the next free spin.
class SpinWheelTimeHandle : public Component {
public:
    static inline Ref<SpinWheelTimeHandle> Instance;

    bool IsFreeTimeCompleted = false;
    bool IsFreeSpinEarn = false;
    void RestoreData() { NotBuiltYet(); }
};
