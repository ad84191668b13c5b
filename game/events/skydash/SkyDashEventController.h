#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/events/skydash/SkyDashEventPopup.h"

// The sky dash event on the home screen.
class SkyDashEventController : public Component {
public:
    static inline Ref<SkyDashEventController> Instance;

    Ref<SkyDashEventPopup> SkyDashEventPopup_;
    void SetEventUI() { NotBuiltYet(); }
    bool AreAllRewardsClaimed() const { return NotBuiltYet(); }
};
