#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The switch that offers a game without ads for good.
class NoAdsToggle : public Component {
public:
    static inline Ref<NoAdsToggle> Instance;

    bool IsFeatureEnabled() const { return NotBuiltYet(); }
    void CloseLifetimePopup() { NotBuiltYet(); }
    void Hide() { NotBuiltYet(); }
    void Initialize() { NotBuiltYet(); }
    void Show() { NotBuiltYet(); }
    void DismissAllNoAdsUI() { NotBuiltYet(); }
};
