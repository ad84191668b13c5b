#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The monthly pass on the home screen.
class MonthlyPassEventController : public Component {
public:
    static inline Ref<MonthlyPassEventController> Instance;

    bool IsXLVersionRunning() const { return NotBuiltYet(); }
    bool IsEligibleForXLVersion() const { return NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
