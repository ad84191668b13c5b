#pragma once

#include "engine/scene/Component.h"

// What popups that are loaded later need of the home screen. Any of it may be absent.
class DashboardSceneReferences : public Component {
public:
    static inline Ref<DashboardSceneReferences> Instance;  // none while the player isn't at home

    // For the settings popup
    Ref<class SocialHandle> SocialHandle = Maybe("SocialHandle");
    Ref<class LanguageButton> LanguageButton = Maybe("LanguageButton");
    Ref<class MusicButton> MusicButton = Maybe("MusicButton");
    Ref<class SoundButton> SoundButton = Maybe("SoundButton");
    Ref<class HintButton> HintButton = Maybe("HintButton");
    Ref<class HapticsButton> HapticsButton = Maybe("HapticsButton");
    Ref<class TestingControls> TestingControls = Maybe("TestingControls");

    // Where popups are put
    Ref<SceneObject> SettingsParent = Maybe("SettingsParent");
    Ref<SceneObject> PopupDataParent = Maybe("PopupDataParent");
    Ref<SceneObject> DailyBonusPopupParent = Maybe("DailyBonusPopupParent");
    Ref<SceneObject> AreaCompleteParent = Maybe("AreaCompleteParent");

    // Popups that stand in the scene
    Ref<class EditProfile> EditProfile = Maybe("EditProfile");
    Ref<class GlobalLeaderboardPopup> GlobalLeaderboardPopup = Maybe("GlobalLeaderboardPopup");

private:
    void OnCreate() override;
};
