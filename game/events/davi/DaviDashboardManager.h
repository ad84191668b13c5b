#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The popup before the dog's daily puzzle.
class DaviDashboardManager : public Component {
public:
    static inline Ref<DaviDashboardManager> Instance;

    Ref<SceneObject> FTUE_For_Pre_Level_Popup;
    Ref<SceneObject> DaviBoostersGroup = Maybe("DaviBoostersGroup");

    void OnDaviLevelButtonClick(bool /*isButtonClick*/) { NotBuiltYet(); }
};
