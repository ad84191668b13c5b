#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The league of players who have caught up with all levels.
class VezavOrerezEventController : public Component {
public:
    static inline Ref<VezavOrerezEventController> Instance;

    bool IsCycleEndedForProgress() const { return NotBuiltYet(); }
    void OnLeaderboardPopupCloseClick() { NotBuiltYet(); }
};
