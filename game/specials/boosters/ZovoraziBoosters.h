#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The boosters that are chosen before a level.
class ZovoraziBoosters : public Component {
public:
    static inline Ref<ZovoraziBoosters> Instance;

    void CheckTimerEvents() { NotBuiltYet(); }
    static int RemainingInfinteLifeTime() { return NotBuiltYet(); }  // seconds
    void DisableBoosterSuggestionIfOpen() { NotBuiltYet(); }
};
