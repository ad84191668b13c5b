#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The way to buy: one purchase at a time.
class StoreConfig : public Component {
public:
    static inline Ref<StoreConfig> Instance;

    static bool IsInitialized() { return NotBuiltYet(); }
    static void InitializePurchase() { NotBuiltYet(); }
    bool ShouldReInitializeStore() const { return NotBuiltYet(); }
    void RestorePurchase() { NotBuiltYet(); }
    static void UpdateStore() { NotBuiltYet(); }
    static void ResetStoreUI() { NotBuiltYet(); }

    static inline bool CanRemoveStoreListener = true;
    bool IsProcessingPurchaseInUI = false;
};
