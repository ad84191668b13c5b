#pragma once

#include "engine/scene/Component.h"

// What popups that are loaded later need of the home screen. Any of it may be absent.
class DashboardSceneReferences : public Component {
public:
    static inline Ref<DashboardSceneReferences> Instance;  // none while the player isn't at home

    Ref<class TestingControls> TestingControls = Maybe("TestingControls");

    // Where popups are put
    Ref<SceneObject> SettingsParent = Maybe("SettingsParent");
    Ref<SceneObject> PopupDataParent = Maybe("PopupDataParent");
    Ref<SceneObject> DailyBonusPopupParent = Maybe("DailyBonusPopupParent");
    Ref<SceneObject> AreaCompleteParent = Maybe("AreaCompleteParent");

    // Popups that stand in the scene
    Ref<SceneObject> EditProfile = Maybe("EditProfile");
    Ref<SceneObject> GlobalLeaderboardPopup = Maybe("GlobalLeaderboardPopup");

private:
    void OnCreate() override;
};
