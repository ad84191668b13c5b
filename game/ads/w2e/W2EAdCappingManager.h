#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Limits how many rewarded ads a player can watch a day.
class W2EAdCappingManager : public Component {
public:
    static inline Ref<W2EAdCappingManager> Instance;

    bool IsFeatureEnabled() const { return NotBuiltYet(); }
};
