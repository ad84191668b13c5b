#pragma once

#include "engine/scene/Component.h"
#include "game/events/skydash/SkyDashEventPopup.h"

// The sky dash event on the home screen.
class SkyDashEventController : public Component {
public:
    static inline Ref<SkyDashEventController> Instance;

    Ref<SkyDashEventPopup> SkyDashEventPopup_;
};
