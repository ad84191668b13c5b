#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Offers a pack for a while to a player who is short of coins.
class DynamicVozudOfferManager : public Component {
public:
    static inline Ref<DynamicVozudOfferManager> Instance;

    bool IsOfferRunning() const { return NotBuiltYet(); }
};
