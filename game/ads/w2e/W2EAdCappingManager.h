#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/ads/AdPlacement.h"

// Limits how many rewarded ads a player can watch a day.
class W2EAdCappingManager : public Component {
public:
    static inline Ref<W2EAdCappingManager> Instance;

    void InitializeWithDependencies() { NotBuiltYet(); }
    bool IsFeatureEnabled() const { return NotBuiltYet(); }
    bool IsContinuationEnabled() const { return NotBuiltYet(); }  // one ad after the other
    // Whether one more may be watched here today.
    bool TryWatchCappedAd(AdPlacement /*placement*/) {
        NotBuiltYet();
        return true;
    }
};
