#pragma once

#include "engine/scene/Component.h"

class Button;
class LanguageButton;
class Text;
class TextField;

// The parts of the settings popup that the home screen works with. Whenever it opens, it shows its first panel, and the way to
// sign in or out that fits the player.
class SettingsBinder : public Component {
public:
    Ref<Text> Version = InScene("Version"), UserId = InScene("UserId");
    Ref<SceneObject> PrivacyOptionsButton = InScene("AdsPrivacyButton"), HapticsOption = InScene("HapticsOption");
    Ref<LanguageButton> Language = InScene("Panels");

    Ref<SceneObject> SettingsPanel = InScene("SettingsPanel");
    Ref<SceneObject> DeleteAccountConfirmationPanel = InScene("DeleteAccountConfirmationPanel");
    Ref<SceneObject> DeleteAccountFormPanel = InScene("DeleteAccountFormPanel");
    void ShowOnly(const Ref<SceneObject>& panel);

    Ref<TextField> UserEmailInputField = InScene("UserEmailInputField");
    Ref<SceneObject> UserEmailValidationErrorLabel = InScene("UserEmailValidationErrorLabel");

private:
    void OnEnable() override;
    void WireSettingsLoginLogoutButtons();

    Ref<Button> SaveProgressButton = InScene("SaveProgressButton"), GoogleLogoutBtn = InScene("GoogleLogoutBtn");
    Ref<Button> FBLogoutBtn = InScene("FBLogoutBtn"), AppleLogoutBtn = InScene("AppleLogoutBtn");
};
