#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The offer of a game without ads, at a discount for a limited time.
class NoAdsOfferManager : public Component {
public:
    static inline Ref<NoAdsOfferManager> Instance;

    void CloseOfferPopup() { NotBuiltYet(); }
};
