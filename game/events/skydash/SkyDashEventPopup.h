#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The climb of the sky dash event.
class SkyDashEventPopup : public Component {
public:
    void OnCloseIconClick() { NotBuiltYet(); }
};
