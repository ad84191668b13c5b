#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The tutorials of the home screen.
class DashboardTutorial : public Component {
public:
    static inline Ref<DashboardTutorial> Instance;

    bool IsTutorialEnable = false;
    Ref<SceneObject> PlayButton;

    void OnShowCreditTutorial() { NotBuiltYet(); }
    void ResetLevelStartFTUE() { NotBuiltYet(); }  // hides the hand at the play button
    Ref<SceneObject> HandTutorial;
    bool IsLevelPlayButtonTutorial = false;
    void CloseLevelPlayButtonTutorial() { NotBuiltYet(); }
};
