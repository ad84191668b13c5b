/*
 * Registers a popup with PopupCatalogue as a pair of functions, one that tells whether it is due
 * and one that opens it and marks it as seen. Once it is open, NudgeToSaveBinder picks the buttons
 * for the platform and takes the taps. The sign-in taps all run through SignInFromNudge, which
 * logs the choice and hands the chosen sign-in to StackManager as it closes the popup. The close
 * tap has a path of its own, through Closing::Ways.
 */
#include "engine/data/Preferences.h"
#include "engine/device/Hardware.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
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

using Constants::PlayerPrefsKeys::SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL;
namespace Words = Constants::AnalyticsConstants;

// At chosen levels a guest is asked to sign in, so that the progress outlasts the device. Besides Facebook, the popup offers the
// account that belongs to the device.
class NudgeToSaveBinder : public Component {
public:
    void OnNudgeToSavePopupCloseClick();
    void OnNudgeToSaveFBLoginClicked();
    void OnNudgeToSaveGoogleLoginClicked();
    void OnNudgeToSaveAppleLoginClicked();

private:
    void OnEnable() override {
        // One of the two buttons shows, never both: any platform other than "iOS" gets Google.
        const bool isAppleDevice = Hardware::Facts().Platform == "iOS";
        GoogleLoginButton->SetActive(!isAppleDevice);
        AppleLoginButton->SetActive(isAppleDevice);
    }

    Ref<SceneObject> GoogleLoginButton = InScene("GoogleLoginButton"), AppleLoginButton = InScene("AppleLoginButton");
};
// The close handler is absent from this list because Closing::Ways binds it further down.
COMPONENT(NudgeToSaveBinder, OnNudgeToSaveFBLoginClicked, OnNudgeToSaveGoogleLoginClicked, OnNudgeToSaveAppleLoginClicked);

// ---- When it comes ----

static bool ShouldShowNudgeToSavePopup() {
    // One account of any kind is enough to keep the popup away.
    if (FBLogin::IsSignedIn() || GoogleLogin::IsSignedIn() || AppleLogin::IsSignedIn()) return false;
    // While the mark is 1 the popup stays away, whatever the level.
    if (Preferences::GetInt(SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL) == 1 || !ExperimentHelper::IsNudgeToSaveApplicable()) return false;
    // The level must be in the list itself: with 10 and 20 listed, a player at 11 isn't asked.
    return ExperimentHelper::GetNudgeToSavePopupShowLevels().Contains(ServerDataConfig::CurrentLevelIndex());
}

static void ShowNudgeToSavePopup() {
    constexpr auto id = PopupManager::PopupId::NudgeToSavePopup;
    AudioManager::Instance->OnPopupOpenSound(0);
    PopupManager::Instance->OpenLazyPopup(id, nullptr, [] {
        // The popup is looked up anew when the callback runs; if it can't be found, no view is
        // logged.
        if (const Ref<SceneObject> popup = PopupManager::Find(id))
            AnalyticsSDK::LogUIViewedEvent(*popup, {.phylum = Words::Home::NUDGE_TO_SAVE});
    });
    // Marked as soon as the opening is requested, so it counts as seen whichever way the player
    // answers.
    Preferences::SetInt(SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL, 1);
}

ENLIST(PopupCatalogue, {PopupName::NUDGE_TO_SAVE,
                        [] { return DashboardAutoOpen::IsAfterLevel() && ShouldShowNudgeToSavePopup(); }, ShowNudgeToSavePopup});

// ---- The answer ----

void NudgeToSaveBinder::OnNudgeToSavePopupCloseClick() {
    Closing::Click();
    Closing::CloseSound(0);
    Extends::ClosePopup(Object());
}

ENLIST(Closing::Ways,
       {Constants::Tags::NUDGE_TO_SAVE, Closing::WhenShown, Closing::By<&NudgeToSaveBinder::OnNudgeToSavePopupCloseClick>});

static void SignInFromNudge(const char* loginTo, std::function<void()> signIn) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::Home::SAVE_PROFILE, .phylum = Words::Home::NUDGE_TO_SAVE, .analyticsClass = loginTo});
    // The tap is logged even when the game is busy, but then the popup stays open and no sign-in
    // starts. Otherwise the sign-in travels with the closing, so it must not be called here as
    // well.
    if (!ProcessConfig::IsBusy()) StackManager::Instance->CloseTop(std::move(signIn));
}

void NudgeToSaveBinder::OnNudgeToSaveFBLoginClicked() {
    SignInFromNudge(Words::FACEBOOK, [] { FBLogin::LogIn(true); });
}
void NudgeToSaveBinder::OnNudgeToSaveGoogleLoginClicked() { SignInFromNudge(Words::GOOGLE, GoogleLogin::OnSignIn); }
void NudgeToSaveBinder::OnNudgeToSaveAppleLoginClicked() { SignInFromNudge(Words::APPLE, AppleLogin::SignInWithApple); }
