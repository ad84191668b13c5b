#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The pack for new players, for a limited time.
class StarterPackManager : public Component {
public:
    static inline Ref<StarterPackManager> Instance;

    void CloseOfferPopup() { NotBuiltYet(); }
    void IncrementLevelPlayed() { NotBuiltYet(); }
};
