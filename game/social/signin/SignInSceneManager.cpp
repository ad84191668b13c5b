#include "game/social/signin/SignInSceneManager.h"

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/time/Workers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SceneManagerHelper.h"
#include "game/social/signin/LoginConfig.h"

COMPONENT(SignInSceneManager);

using namespace Constants::PlayerPrefsKeys;
using ServerDataConfig::LoginType;
namespace Words = Constants::AnalyticsConstants;

static void Restart() {
    Later([] { Templates::MakeScene("Scenes/SplashScreen"); });
}

void SignInSceneManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Extends::SetOverlays(Overlays);
    TryAgainButton->Tap.Add(this, [this] { OnTryAgainButtonClicked(); });
}

void SignInSceneManager::OnStart() { Run(Begin()); }

Task<> SignInSceneManager::Begin() {
    // The change of scene that led here needs another frame, and ends with what is cleared away.
    co_await NextFrame();
    co_await NextFrame();
    if (Preferences::GetInt(IS_DELETE_ACCOUNT_REBOOT) == 1)
        HandleDeleteAccountReboot();
    else
        BeginSignIn();
}

// ---- Another account ----

static const char* UserPropertyOf(LoginType type) {
    return type == LoginType::Google     ? Words::UserProperty::GOOGLE_ID
           : type == LoginType::Facebook ? Words::UserProperty::FB_ID
                                         : Words::UserProperty::APPLE_ID;
}

void SignInSceneManager::BeginSignIn() {
    Preferences::SetInt(IS_USER_IN_SIGN_IN_PROCESS, 1);
    ProcessConfig::Instance->CloseLoading();
    SceneManagerHelper::Instance->RemoveUnwantedObjectsForSignIn();

    ServerConfig& player = *ServerConfig::Instance;
    player.FetchSignIn();
    const ServerDataConfig::Profile login = player.LoginData;
    LoginConfig::Instance->ResetGame(login.LoginMedium, login.LoginID);
    if (login.LoginMedium == LoginType::Guest) {
        player.ServerData->UserProfileData->UserName = Preferences::GetText(StaticData::GuestUserName, "Guest");
        SignInStatusText->SetKey("text/text_signinstatus_signing_out");
    } else {
        SignInStatusText->SetKey("text/text_signinstatus_signing_in");
        AnalyticsSDK::SetUserProperties(UserPropertyOf(login.LoginMedium), login.LoginID);
    }
}

// Here and after a deletion, the areas' bundles go with the player's record, which holds them.
void SignInSceneManager::OnLoginComplete() {
    SceneManagerHelper::Instance->RemoveUnwantedObjectsForReboot();
    Preferences::SetInt(IS_USER_IN_SIGN_IN_PROCESS, 0);
    Preferences::SetInt(IS_SESSION_RESTART, 1);
    Restart();
}

void SignInSceneManager::HandleDeleteAccountReboot() {
    try {
        ServerConfig::Instance->CleanupDeletedUser();
        SceneManagerHelper::Instance->RemoveUnwantedObjectsForReboot();
    } catch (...) {
        AnalyticsSDK::LogException("SignInSceneManager.HandleDeleteAccountReboot");
    }
    Restart();
}

// ---- Another try ----

void SignInSceneManager::ExceptionRaiseNoInternet(std::function<void()> action) {
    if (NoInternetPopup->IsActive()) return;
    OnRetryButtonAction = std::move(action);
    ShowNoInternetPopup();
}

void SignInSceneManager::ShowNoInternetPopup() { Extends::OpenPopup(NoInternetPopup); }

void SignInSceneManager::CloseNoInternetPopup() {
    const Ref<ProcessConfig>& game = ProcessConfig::Instance;
    if (!NoInternetPopup->IsActive() || !game || game->IsPopupProcessing) return;
    Extends::ClosePopup(NoInternetPopup, [this] {
        // A copy: the action may bring the next one.
        if (const auto retry = OnRetryButtonAction) retry();
    });
}
