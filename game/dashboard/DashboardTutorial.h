#pragma once

#include "engine/scene/Component.h"

// The tutorials of the home screen.
class DashboardTutorial : public Component {
public:
    static inline Ref<DashboardTutorial> Instance;

    bool IsTutorialEnable = false;
};
