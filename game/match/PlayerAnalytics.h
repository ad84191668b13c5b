#pragma once

#include "engine/scene/Component.h"

// Notices a player who is back after a break. Their comeback lasts for two completed levels.
class PlayerAnalytics : public Component {
public:
    static inline Ref<PlayerAnalytics> Instance;

    void CheckUserSessionData();  // at each start
    bool IsNewDayNewSessionManipulationEnable();

    int UserComebackDays = 0;
    int ManipulateLevelCount = 0;  // levels completed since they are back

private:
    void OnCreate() override;

    bool IsNewSessionManipulation = false;
};
