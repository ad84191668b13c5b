#include "game/foundation/constants/Screens.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/settings/Login.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/foundation/ScreenDetails.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/social/signin/LoginConfig.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

// A player who wanted to sign in goes back to where that was tried.
void AfterSignInFailed(const std::string& screenName) try {
    if (screenName != Constants::Popup::SignInFailed::ScreenName) return;
    if (LeaderboardController::Instance && LoginConfig::isLoginTriedFromLeaderboard)
        LeaderboardController::Instance->OpenLeaderboardToEditProfile();
    else if (LoginConfig::isLoginTriedFromProfile)
        LoginConfig::isLoginTriedFromProfile = false;
    else
        Login::OnSaveButtonClick();
} catch (...) {
    AnalyticsSDK::LogException("StackManager.SIGN_IN_FAILED.OnClose", screenName);
}

void CloseSignInFailed(const Ref<SceneObject>& screen) {
    if (!DashboardConfig::Instance) return;
    ClickAndCloseSound();
    StackManager::Instance->OnBackButtonCompleteAction = nullptr;
    const Ref<ScreenDetails> details = screen->Get<ScreenDetails>();
    const std::string name = details ? details->GetScreenName() : "";
    Extends::ClosePopup(screen, [name] { AfterSignInFailed(name); });
}

}

ENLIST(Ways, {Constants::Tags::FBSuccess, WhenShown, CloseWithSound});
ENLIST(Ways, {Constants::Tags::SIGN_IN_FAILED, Always, CloseSignInFailed});
