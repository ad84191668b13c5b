#include "game/dashboard/DashboardConfig.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdPrivacy.h"
#include "game/ads/GoogleMobileAdsConsentController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/settings/LanguageButton.h"
#include "game/dashboard/settings/SettingsBinder.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(SettingsBinder);
COMPONENT(DashboardConfig, OnSettingButtonClick, OnPrivacyPolicyBtnClick, OnTermsConditionBtnClick, OnPrivacyOptionsButtonClick);

using AnalyticsSDK::LogActivityEvent;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

// ---- The popup ----

static Ref<SceneObject> Settings() { return PopupManager::Find(PopupManager::PopupId::Settings); }

void SettingsBinder::OnEnable() {
    ShowOnly(SettingsPanel);
    WireSettingsLoginLogoutButtons();
}

void SettingsBinder::ShowOnly(const Ref<SceneObject>& panel) {
    for (const Ref<SceneObject>& each : {SettingsPanel, DeleteAccountConfirmationPanel, DeleteAccountFormPanel})
        each->SetActive(each == panel);
}

// It starts as a guest's; CheckLogin turns it into that of a player who has signed in.
void SettingsBinder::WireSettingsLoginLogoutButtons() try {
    SaveProgressButton->Object().SetActive(true);
    for (const Ref<Button>& signOut : {GoogleLogoutBtn, FBLogoutBtn, AppleLogoutBtn}) signOut->Object().SetActive(false);
    if (!DashboardUI::Instance) return;
    DashboardUI& view = *DashboardUI::Instance;
    view.SaveProgressButton = SaveProgressButton;
    view.GoogleLogoutBtn = GoogleLogoutBtn;
    view.FBLogoutBtn = FBLogoutBtn;
    view.AppleLogoutBtn = AppleLogoutBtn;
    DashboardConfig::Instance->CheckLogin();
} catch (...) {
    AnalyticsSDK::LogException("PopupManager.WireSettingsLoginLogoutButtons");
}

void DashboardConfig::OnSettingButtonClick(bool isButtonClick) {
    if (DashboardAutoOpen::Instance->CheckAnyEventPending()) return;
    if (isButtonClick) {
        LogActivityEvent(Events::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                             .phylum = Words::ScreenName::SETTINGS,
                                             .value3 = Words::BUTTON_CLICK});
        LogActivityEvent(Events::AD_PRIVACY, {.kingdom = AdPrivacy::GetPrivacyOptionsRequirementStatusValue(),
                                              .phylum = AdPrivacy::GetConsentStatus()});
    }
    // A sign-in that is given up leads back here, unless it began on a screen that is still open: they would lie beneath it.
    if (ProcessConfig::IsBusy() || !StackExtension::IsNullable()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    PopupManager::Instance->OpenLazyPopup(PopupManager::PopupId::Settings, PopupManager::Instance->GetSettingsParent(), [] {
        if (const Ref<SceneObject> settings = Settings()) AnalyticsSDK::LogUIViewedEvent(*settings);
    });
    // Before its first frame, so that no row comes or goes while the player looks.
    if (Settings()) SetupSettings();
}

void DashboardConfig::SetupSettings() {
    const SettingsBinder& settings = *Settings()->Get<SettingsBinder>();
    settings.Version->SetText(Device::Facts().AppVersion);
    settings.UserId->SetText(Preferences::GetText(StaticData::UserUniqueID));
    if (const auto consent = AdManager::ConsentController()) consent->IsPrivacyOptionsRequired(settings.PrivacyOptionsButton);
    settings.HapticsOption->SetActive(HapticManager::isHapticsAllowed());
    SetupLanguageToggle();
}

void DashboardConfig::SetupLanguageToggle() {
    if (const Ref<SceneObject> settings = Settings()) settings->Get<SettingsBinder>()->Language->RefreshLanguageState();
}

// ---- What the law asks for ----

void DashboardConfig::LogProfileScreenButtonClickEvent(const std::string& buttonName, const std::string& extraInfo) {
    const AnalyticsSDK::Text order = extraInfo.empty() ? AnalyticsSDK::Text() : extraInfo;
    LogActivityEvent(Events::UI_ACTION, {.kingdom = buttonName, .order = order, .value3 = Words::BUTTON_CLICK});
}

static bool TakesTap(const char* buttonName) {
    DashboardConfig::Instance->LogProfileScreenButtonClickEvent(buttonName, "");
    if (ProcessConfig::IsBusy()) return false;
    AudioManager::Instance->OnButtonClick();
    return true;
}

void DashboardConfig::OnPrivacyPolicyBtnClick() {
    if (TakesTap(Words::Home::PRIVACY_POLICY)) Browser::Open(Constants::URL::PRIVACY_POLICY_URL());
}

void DashboardConfig::OnTermsConditionBtnClick() {
    if (TakesTap(Words::Home::TERMS_AND_CONDITIONS)) Browser::Open(Constants::URL::TERMS_AND_CONDITIONS_URL());
}

void DashboardConfig::OnPrivacyOptionsButtonClick() {
    if (!TakesTap(Words::Home::AD_PRIVACY_OPTIONS)) return;
    if (const auto consent = AdManager::ConsentController()) consent->EnsureConsentInfoUpdatedThenShowPrivacyForm();
}
