#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The spin wheel's popup.
class SpinWheelUI : public Component {
public:
    static inline Ref<SpinWheelUI> Instance;

    Ref<SceneObject> SpinWheel_;
    Ref<SceneObject> SpinWheelCircle;
    Ref<SceneObject> InfoScreen;  // the odds

    void ShowLazyPopup() { NotBuiltYet(); }
    void HideLazyPopup() { NotBuiltYet(); }
};
