#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// A short message that floats over the home screen.
class DashboardToast : public Component {
public:
    static inline Ref<DashboardToast> Instance;

    void Hide() { NotBuiltYet(); }
};
