#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Knows how regularly the player comes back, for the difficulty of the next levels.
class PlayerAnalytics : public Component {
public:
    static inline Ref<PlayerAnalytics> Instance;

    bool IsNewDayNewSessionManipulationEnable() const { return NotBuiltYet(); }
    int ManipulateLevelCount = 0;
    void CheckUserSessionData() { NotBuiltYet(); }
};
