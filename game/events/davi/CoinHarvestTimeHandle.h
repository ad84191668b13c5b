#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Counts down to the coins that the dog finds next.
class CoinHarvestTimeHandle : public Component {
public:
    static inline Ref<CoinHarvestTimeHandle> Instance;

    bool HarvestTimeCompleted = false;
    bool IsHarvestCompleted = false;
    void RestoreData() { NotBuiltYet(); }
};
