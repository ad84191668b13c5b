#include "game/dashboard/settings/Login.h"

#include <utility>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/events/royalchallenge/VozudChallengeEventController.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"
#include "game/social/signin/LoginConfig.h"

using Action = std::function<void()>;
using Id = PopupManager::PopupId;

void Login::SignInSilently() {
    if (GoogleLogin::IsSignedIn())
        GoogleLogin::OnSignInSilently();
    else if (FBLogin::IsSignedIn())
        FBLogin::OnSignInSilently();
}

// ---- After a sign-in ----

static void ShowProfileWithPhoto() {
    ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID = "Avatar_FB_button";
    EventDelegatesManager::PublishProfileUpdate();
    if (ProfileStatsPopup::Instance) ProfileStatsPopup::Instance->OpenProfileStatsPopup(true);
    PopupManager::Instance->OpenLazyPopup(Id::FBSignInSuccess);
}

bool Login::ReturnToWhereItBegan() {
    if (!std::exchange(LoginConfig::isSameUserAfterLogin, false)) return false;
    const bool isFromProfile = DashboardConfig::IsProfileUnlocked() && LoginConfig::isLoginTriedFromProfile;
    const bool isFromLeaderboard =
        VozudChallengeEventController::IsVozudChallengeEventUnlocked() && LoginConfig::isLoginTriedFromLeaderboard;
    if (!isFromProfile && !isFromLeaderboard) return false;

    DashboardAutoOpen::Instance->ResetEvents();
    if (isFromProfile)
        ShowProfileWithPhoto();
    else
        LeaderboardController::Instance->OpenLeaderboardToEditProfile();
    return true;
}

// ---- A guest saves the progress ----

class SaveProgressBinder : public Component {
    void OnCreate() override {
        SignInBy(GoogleLoginBtn, GoogleLogin::OnSignIn);
        SignInBy(AppleLoginBtn, AppleLogin::SignInWithApple);
        SignInBy(FBLoginBtn, [] { FBLogin::LogIn(true); });
    }
    static void SignInBy(const Ref<Button>& button, void (*signIn)()) {
        button->Tap.Add([signIn] {
            AudioManager::Instance->OnButtonClick();
            if (!ProcessConfig::IsBusy()) StackManager::Instance->CloseTop(signIn);
        });
    }

    Ref<Button> AppleLoginBtn = InScene("AppleLoginBtn"), GoogleLoginBtn = InScene("GoogleLoginBtn");
    Ref<Button> FBLoginBtn = InScene("FBLoginBtn");
};
COMPONENT(SaveProgressBinder);

static void LogViewed(const char* id) {
    if (const Ref<SceneObject> popup = PopupManager::Find(id)) AnalyticsSDK::LogUIViewedEvent(*popup);
}

static void OpenSaveProgress() {
    const Ref<SceneObject> top = StackManager::Instance->PeekScreen();
    if (StackExtension::IsContain(top, Constants::Tags::EDIT_PROFILE) ||
        StackExtension::IsContain(top, Constants::Tags::PROFILE_STATS))
        return;
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    PopupManager::Instance->OpenLazyPopup(Id::SaveProgress, nullptr, [] { LogViewed(Id::SaveProgress); });
}

void Login::OnSaveButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    Closing::ClickAndCloseSound();
    // After a failed sign-in they are closed already, or have never been open.
    const Ref<SceneObject> settings = PopupManager::Find(Id::Settings);
    if (settings && settings->IsActive())
        Extends::ClosePopup(settings, OpenSaveProgress);
    else
        OpenSaveProgress();
}

ENLIST(Closing::Ways, {"SaveProgress", Closing::WhenShown, Closing::CloseWithSound});

// ---- When it fails ----

class SignInFailedBinder : public Component {
public:
    Ref<Button> TryAgainButton = InScene("TryAgainButton");
    Ref<Text> HeaderText = InScene("Ribbon/Title"), DescriptionText = InScene("Description");
};
COMPONENT(SignInFailedBinder);

static void ShowFailure(const std::string& screenName, std::function<void(Ref<SceneObject>)> tryAgain) {
    PopupManager::Instance->OpenLazyPopup(Id::SignInFailed, nullptr, [] { LogViewed(Id::SignInFailed); });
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

void Login::SignInFailed(Action onRetry) {
    ShowFailure(Constants::Popup::SignInFailed::ScreenName,
                [onRetry](Ref<SceneObject> popup) { Extends::ClosePopup(popup, onRetry); });
}

void Login::SignOutFailed(Action onRetry) {
    ShowFailure(Constants::Popup::SignOutFailed::ScreenName, [onRetry](Ref<SceneObject> popup) {
        Extends::ClosePopup(popup);
        if (onRetry) onRetry();
    });
}
