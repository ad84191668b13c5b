#pragma once

#include "engine/scene/Component.h"

// The way to buy: one purchase at a time.
class StoreConfig : public Component {
public:
    static inline Ref<StoreConfig> Instance;

    bool IsProcessingPurchaseInUI = false;
};
