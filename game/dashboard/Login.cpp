#include "game/dashboard/Login.h"

#include <utility>

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/events/royalchallenge/VozudChallengeEventController.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"
#include "game/social/signin/LoginConfig.h"

namespace Words = Constants::AnalyticsConstants;

using Action = std::function<void()>;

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
    PopupManager::Instance->OpenLazyPopup("FBSignInSuccess");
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

// ---- The buttons ----

static void Show(const Ref<Button>& button, bool isShown) {
    if (button) button->Object().SetActive(isShown);
}

static void SetAction(const Ref<Button>& button, Action action) {
    if (!button) return;
    button->Tap.Clear();
    button->Tap.Add(std::move(action));
}

static Action WithClick(Action action) {
    return [action = std::move(action)] {
        AudioManager::Instance->OnButtonClick();
        action();
    };
}

void DashboardUI::SetGoogleButton(Action action) { SetAction(Instance->GoogleLoginBtn, WithClick(std::move(action))); }
void DashboardUI::SetAppleButton(Action action) { SetAction(Instance->AppleLoginBtn, WithClick(std::move(action))); }
void DashboardUI::SetFBButton(Action action) { SetAction(Instance->FBLoginBtn, WithClick(std::move(action))); }

void DashboardUI::SetupLoginButtons() try {
    Show(AppleLoginBtn, false);
    Show(GoogleLoginBtn, true);
    if (DashboardConfig::Instance) DashboardConfig::Instance->CheckLogin();
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.SetupLoginButtons");
}

static void OfferSignOut(const Ref<Button>& own, const char* loginType, void (*signOut)()) {
    const DashboardUI& view = *DashboardUI::Instance;
    for (const Ref<Button>& other : {view.SaveProgressButton, view.GoogleLogoutBtn, view.FBLogoutBtn, view.AppleLogoutBtn})
        Show(other, other == own);
    SetAction(own, [=] {
        DashboardConfig::Instance->LogProfileScreenButtonClickEvent(Words::Home::SIGN_OUT, loginType);
        AudioManager::Instance->OnButtonClick();
        if (!ProcessConfig::IsBusy()) signOut();
    });
}

static Action AfterPopupHasClosed(Action signIn) {
    return [signIn = std::move(signIn)] {
        if (ProcessConfig::IsBusy()) return;
        StackManager::Instance->CloseTop(signIn);
    };
}

void DashboardConfig::CheckLogin() {
    const DashboardUI& view = *DashboardUI::Instance;
    if (GoogleLogin::IsSignedIn()) OfferSignOut(view.GoogleLogoutBtn, Words::LoginType::GOOGLE, GoogleLogin::OnSignOut);
    if (FBLogin::IsSignedIn()) OfferSignOut(view.FBLogoutBtn, Words::LoginType::FACEBOOK, FBLogin::OnSignOut);
    if (AppleLogin::IsSignedIn()) OfferSignOut(view.AppleLogoutBtn, Words::LoginType::APPLE, AppleLogin::OnSignOut);
    DashboardUI::SetFBButton(AfterPopupHasClosed([] { FBLogin::LogIn(true); }));
    DashboardUI::SetGoogleButton(AfterPopupHasClosed(GoogleLogin::OnSignIn));
    DashboardUI::SetAppleButton(AfterPopupHasClosed(AppleLogin::SignInWithApple));
}
