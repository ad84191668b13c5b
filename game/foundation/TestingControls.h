#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The developers' panel on the home screen.
class TestingControls : public Component {
public:
    static inline Ref<TestingControls> Instance;

    void SetTimeDuration(int /*minutes*/) { NotBuiltYet(); }
};
