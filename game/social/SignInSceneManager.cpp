#include "game/social/SignInSceneManager.h"

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/time/Workers.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/SceneManagerHelper.h"

COMPONENT(SignInSceneManager);

void SignInSceneManager::OnCreate() {
    Instance = this;
    Extends::SetOverlays(Overlays);
}

void SignInSceneManager::OnStart() {
    if (Preferences::GetInt(Constants::PlayerPrefsKeys::IS_DELETE_ACCOUNT_REBOOT) == 1)
        Run(HandleDeleteAccountReboot());
    else
        BeginSignIn();
}

// The areas' bundles go with the player's record, which holds them.
Task<> SignInSceneManager::HandleDeleteAccountReboot() {
    // The change of scene that led here needs another frame, and ends with what is cleared away.
    co_await NextFrame();
    co_await NextFrame();
    try {
        ServerConfig::Instance->CleanupDeletedUser();
        SceneManagerHelper::Instance->RemoveUnwantedObjectsForReboot();
    } catch (...) {
        AnalyticsSDK::LogException("SignInSceneManager.HandleDeleteAccountReboot");
    }
    Later([] { Templates::MakeScene("Scenes/SplashScreen"); });
}
