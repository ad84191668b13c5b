#include "game/dashboard/DashboardConfig.h"

#include "engine/data/Preferences.h"
#include "engine/device/Hardware.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"

// The popups that ask a guest to sign in, so that the progress outlasts the device, and that tell when it went wrong.

COMPONENT(DashboardConfig, OnSaveButtonClick, OnNudgeToSaveFBLoginClicked, OnNudgeToSaveGoogleLoginClicked,
          OnNudgeToSaveAppleLoginClicked);

using Action = std::function<void()>;
using Id = PopupManager::PopupId;
using Constants::PlayerPrefsKeys::SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL;
namespace Words = Constants::AnalyticsConstants;

static Action LogViewed(const char* id, AnalyticsSDK::Text phylum = {}) {
    return [=] {
        if (const Ref<SceneObject> popup = PopupManager::Find(id)) AnalyticsSDK::LogUIViewedEvent(*popup, {.phylum = phylum});
    };
}

// ---- From the settings ----

// It has no buttons to sign out: those to sign in stand for both.
class SaveProgressBinder : public Component {
    void OnEnable() override try {
        if (!DashboardUI::Instance) return;
        DashboardUI& view = *DashboardUI::Instance;
        view.AppleLoginBtn = view.AppleLogoutBtn = AppleLoginBtn;
        view.GoogleLoginBtn = view.GoogleLogoutBtn = GoogleLoginBtn;
        view.FBLoginBtn = view.FBLogoutBtn = FBLoginBtn;
        view.SetupLoginButtons();
    } catch (...) {
        AnalyticsSDK::LogException("PopupManager.WireSaveProgressReferences");
    }

    Ref<Button> AppleLoginBtn = InScene("AppleLoginBtn"), GoogleLoginBtn = InScene("GoogleLoginBtn");
    Ref<Button> FBLoginBtn = InScene("FBLoginBtn");
};
COMPONENT(SaveProgressBinder);

static void OpenSaveProgress() {
    const Ref<SceneObject> top = StackManager::Instance->PeekScreen();
    if (StackExtension::IsContain(top, Constants::Tags::EDIT_PROFILE) ||
        StackExtension::IsContain(top, Constants::Tags::PROFILE_STATS))
        return;
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    PopupManager::Instance->OpenLazyPopup(Id::SaveProgress, nullptr, LogViewed(Id::SaveProgress));
}

void DashboardConfig::OnSaveButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    Closing::ClickAndCloseSound();
    // After a failed sign-in they are closed already, or have never been open.
    const Ref<SceneObject> settings = PopupManager::Find(Id::Settings);
    if (settings && settings->IsActive())
        Extends::ClosePopup(settings, OpenSaveProgress);
    else
        OpenSaveProgress();
}

// ---- When it fails ----

class SignInFailedBinder : public Component {
public:
    Ref<Button> TryAgainButton = InScene("TryAgainButton");
    Ref<Text> HeaderText = InScene("Ribbon/Title"), DescriptionText = InScene("Description");
};
COMPONENT(SignInFailedBinder);

static void ShowFailure(const std::string& screenName, std::function<void(Ref<SceneObject>)> tryAgain) {
    PopupManager::Instance->OpenLazyPopup(Id::SignInFailed, nullptr, LogViewed(Id::SignInFailed));
    const Ref<SceneObject> popup = PopupManager::Find(Id::SignInFailed);
    if (!popup) return;
    const SignInFailedBinder& parts = *popup->Get<SignInFailedBinder>();
    popup->Get<ScreenDetails>()->SetScreenName(screenName);
    parts.HeaderText->SetKey("popup/" + screenName + "_header");
    parts.DescriptionText->SetKey("popup/" + screenName + "_info");
    parts.TryAgainButton->Tap.Add([popup, tryAgain] {
        Closing::Click();
        if (ProcessConfig::IsBusy()) return;
        tryAgain(popup);
    });
}

void DashboardConfig::SignInFailed(Action onRetry) {
    ShowFailure(Constants::Popup::SignInFailed::ScreenName,
                [onRetry](Ref<SceneObject> popup) { Extends::ClosePopup(popup, onRetry); });
}

void DashboardConfig::SignOutFailed(Action onRetry) {
    ShowFailure(Constants::Popup::SignOutFailed::ScreenName, [onRetry](Ref<SceneObject> popup) {
        Extends::ClosePopup(popup);
        if (onRetry) onRetry();
    });
}

// ---- The nudge, at chosen levels ----

// Besides Facebook, it offers the account that belongs to the device.
class NudgeToSaveBinder : public Component {
    void OnEnable() override {
        const bool isAppleDevice = Hardware::Facts().Platform == "iOS";
        GoogleLoginButton->SetActive(!isAppleDevice);
        AppleLoginButton->SetActive(isAppleDevice);
    }

    Ref<SceneObject> GoogleLoginButton = InScene("GoogleLoginButton"), AppleLoginButton = InScene("AppleLoginButton");
};
COMPONENT(NudgeToSaveBinder);

bool DashboardConfig::ShouldShowNudgeToSavePopup() {
    if (FBLogin::IsSignedIn() || GoogleLogin::IsSignedIn() || AppleLogin::IsSignedIn()) return false;
    if (Preferences::GetInt(SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL) == 1 || !ExperimentHelper::IsNudgeToSaveApplicable()) return false;
    return ExperimentHelper::GetNudgeToSavePopupShowLevels().Contains(ServerDataConfig::CurrentLevelIndex());
}

static bool IsNudgeDue() { return DashboardAutoOpen::IsAfterLevel() && DashboardConfig::ShouldShowNudgeToSavePopup(); }

static void ShowNudgeToSavePopup() {
    AudioManager::Instance->OnPopupOpenSound(0);
    PopupManager::Instance->OpenLazyPopup(Id::NudgeToSavePopup, nullptr,
                                          LogViewed(Id::NudgeToSavePopup, Words::Home::NUDGE_TO_SAVE));
    Preferences::SetInt(SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL, 1);
}

ENLIST(PopupCatalogue, {PopupName::NUDGE_TO_SAVE, IsNudgeDue, ShowNudgeToSavePopup});

void DashboardConfig::OnNudgeToSavePopupCloseClick(bool /*isDirect*/) try {
    Closing::Click();
    Closing::CloseSound(0);
    Extends::ClosePopup(PopupManager::Find(Id::NudgeToSavePopup));
} catch (...) {
    AnalyticsSDK::LogException("OnNudgeToSavePopupCloseClick");
}

static void SignInFromNudge(const char* loginTo, Action signIn) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::Home::SAVE_PROFILE, .phylum = Words::Home::NUDGE_TO_SAVE, .analyticsClass = loginTo});
    if (!ProcessConfig::IsBusy()) StackManager::Instance->CloseTop(std::move(signIn));
}

void DashboardConfig::OnNudgeToSaveFBLoginClicked() {
    SignInFromNudge(Words::FACEBOOK, [] { FBLogin::LogIn(true); });
}
void DashboardConfig::OnNudgeToSaveGoogleLoginClicked() { SignInFromNudge(Words::GOOGLE, GoogleLogin::OnSignIn); }
void DashboardConfig::OnNudgeToSaveAppleLoginClicked() { SignInFromNudge(Words::APPLE, AppleLogin::SignInWithApple); }
