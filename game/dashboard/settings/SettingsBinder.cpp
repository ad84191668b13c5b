/*
 * Fills the settings panel each time it is enabled and answers its taps. OnEnable first writes the
 * texts and the device's options, then asks the three sign-in services for their state and wires
 * the sign-out buttons to match. The legal and privacy buttons share one gate, TakesTap, which
 * logs the tap and turns it down while the game is busy.
 */
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/GoogleMobileAdsConsentController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/settings/LanguageButton.h"
#include "game/dashboard/settings/Login.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"

namespace Words = Constants::AnalyticsConstants;

// The settings' first panel. Whenever it opens, it shows what the device can do, and the way to sign in or out that fits the
// player.
class SettingsBinder : public Component {
public:
    void OnSaveButtonClick() { Login::OnSaveButtonClick(); }
    void OnPrivacyPolicyBtnClick();
    void OnTermsConditionBtnClick();
    void OnPrivacyOptionsButtonClick();

private:
    void OnEnable() override;
    void SetupSettings();
    void WireSettingsLoginLogoutButtons();

    Ref<Text> Version = InScene("Version"), UserId = InScene("UserId");
    Ref<SceneObject> PrivacyOptionsButton = InScene("AdsPrivacyButton"), HapticsOption = InScene("HapticsOption");
    Ref<LanguageButton> Language = InScene("Panels");
    Ref<Button> SaveProgressButton = InScene("SaveProgressButton"), GoogleLogoutBtn = InScene("GoogleLogoutBtn");
    Ref<Button> FBLogoutBtn = InScene("FBLogoutBtn"), AppleLogoutBtn = InScene("AppleLogoutBtn");
};
COMPONENT(SettingsBinder, OnSaveButtonClick, OnPrivacyPolicyBtnClick, OnTermsConditionBtnClick, OnPrivacyOptionsButtonClick);

void SettingsBinder::OnEnable() {
    SetupSettings();
    WireSettingsLoginLogoutButtons();
}

void SettingsBinder::SetupSettings() {
    Version->SetText(Device::Facts().AppVersion);
    UserId->SetText(Preferences::GetText(StaticData::UserUniqueID));
    // Without a consent controller the button keeps the state it already had. With one, the
    // controller is handed the button itself rather than returning an answer.
    if (const auto consent = AdManager::ConsentController()) consent->IsPrivacyOptionsRequired(PrivacyOptionsButton);
    HapticsOption->SetActive(HapticManager::isHapticsAllowed());
    Language->RefreshLanguageState();
}

// ---- Signing in and out ----

static void LogProfileScreenButtonClickEvent(const char* buttonName, AnalyticsSDK::Text extraInfo = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = buttonName, .order = extraInfo, .value3 = Words::BUTTON_CLICK});
}

// Safe to repeat, as it has to be: each opening sets every button's visibility and handler afresh.
// An exception is logged and goes no further, so the settings still open, with the buttons after
// the failing step left as they were.
void SettingsBinder::WireSettingsLoginLogoutButtons() try {
    bool isGuest = true;
    const auto offerSignOut = [&](const Ref<Button>& button, bool isSignedIn, const char* loginType, void (*signOut)()) {
        // Stays true only if every service says no. With Facebook alone signed in, it goes true,
        // false, false over the three calls, and the save button is hidden.
        isGuest &= !isSignedIn;
        button->Object().SetActive(isSignedIn);
        // The button outlives a single opening. Without clearing, a second opening would add a
        // second handler, and one tap would sign out twice.
        button->Tap.Clear();
        // Copies what it needs, because the tap comes long after this function has returned and
        // its locals are gone.
        button->Tap.Add([=] {
            LogProfileScreenButtonClickEvent(Words::Home::SIGN_OUT, loginType);
            AudioManager::Instance->OnButtonClick();
            // The tap is logged and heard even while busy; only the sign-out itself is held back.
            if (!ProcessConfig::IsBusy()) signOut();
        });
    };
    offerSignOut(GoogleLogoutBtn, GoogleLogin::IsSignedIn(), Words::LoginType::GOOGLE, GoogleLogin::OnSignOut);
    offerSignOut(FBLogoutBtn, FBLogin::IsSignedIn(), Words::LoginType::FACEBOOK, FBLogin::OnSignOut);
    offerSignOut(AppleLogoutBtn, AppleLogin::IsSignedIn(), Words::LoginType::APPLE, AppleLogin::OnSignOut);
    // Has to follow all three calls, since each of them can still turn isGuest to false.
    SaveProgressButton->Object().SetActive(isGuest);
} catch (...) {
    AnalyticsSDK::LogException("PopupManager.WireSettingsLoginLogoutButtons");
}

// ---- What the law asks for ----

static bool TakesTap(const char* buttonName) {
    // Logged before the busy check, so taps that lead nowhere are counted too. The click sounds
    // only for a tap that is accepted, unlike on the sign-out buttons.
    LogProfileScreenButtonClickEvent(buttonName);
    if (ProcessConfig::IsBusy()) return false;
    AudioManager::Instance->OnButtonClick();
    return true;
}

void SettingsBinder::OnPrivacyPolicyBtnClick() {
    if (TakesTap(Words::Home::PRIVACY_POLICY)) Browser::Open(Constants::URL::PRIVACY_POLICY_URL());
}

void SettingsBinder::OnTermsConditionBtnClick() {
    if (TakesTap(Words::Home::TERMS_AND_CONDITIONS)) Browser::Open(Constants::URL::TERMS_AND_CONDITIONS_URL());
}

void SettingsBinder::OnPrivacyOptionsButtonClick() {
    if (!TakesTap(Words::Home::AD_PRIVACY_OPTIONS)) return;
    // Without a consent controller the tap is logged and heard, but no form comes.
    if (const auto consent = AdManager::ConsentController()) consent->EnsureConsentInfoUpdatedThenShowPrivacyForm();
}
