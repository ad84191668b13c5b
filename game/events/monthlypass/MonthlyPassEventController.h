#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The monthly pass on the home screen.
class MonthlyPassEventController : public Component {
public:
    static inline Ref<MonthlyPassEventController> Instance;

    void SetEventUI() { NotBuiltYet(); }
};
