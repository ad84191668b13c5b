#include "game/content/DownloadConfig.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/signin/LoginConfig.h"
#include "game/social/signin/SignInSceneManager.h"
#include "game/startup/SplashScreen.h"

namespace Words = Constants::AnalyticsConstants;

// What the player sees when the castle area can't be had.

// ---- On the splash screen ----

static void AskForArea() {
    if (!SplashScreen::Instance) return DownloadConfig::Instance->DownloadCurrentArea();
    // The terms and a due update come first; after them the start looks for what is missing.
    if (!Launch::Current.isExperimentFetched || !FirebaseConfig::Instance->IsDataFound) {
        DownloadConfig::Instance->shouldAreaDownloadRequired = true;
        return;
    }
    const auto goOn = [] { SplashScreen::Instance->OnCompleteDownload([] { DownloadConfig::Instance->Action(); }); };
    SplashScreen::Instance->ShowNewContentPopup(goOn, true, true);
}

static void WhenStartIsGranted(const std::function<void()>& prompt) {
    if (SplashScreen::Instance->IsUserPermissionCatch)
        prompt();
    else
        SplashScreen::Instance->AutoEventCatch.Add(prompt);
}

static void OfferAreaAgain() {
    if (DownloadConfig::IsCurrentAreaLoaded()) return;
    Launch::Current.CanStartPlay = false;
    const auto goOn = [] {
        Launch::Current.CanStartPlay = true;
        SplashScreen::Instance->OnCompleteDownload(DownloadConfig::LoadGame);
    };
    SplashScreen::Instance->ShowNewContentPopup(goOn, true, false);
}

// ---- At home ----

static void DownloadBehindLeaves() {
    ProcessConfig::Instance->OpenLoading([] {
        DashboardConfig::Instance->Covered.emplace();
        DashboardUI::Instance->SplashScreen->SetActive(false);
        DownloadConfig::Instance->DownloadBundles();  // offline again, it fails and asks anew
    });
}

static void RetryAtHome() {
    AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
    if (NetworkData::IsInternetConnection()) HomeNotices::CloseNotice(HomeNotices::Instance->NoInternet, DownloadBehindLeaves);
}

// Without its castle there is no home to go back to: trying again is the only way on.
static void InsistOnRetry() {
    HomeNotices& notices = *HomeNotices::Instance;
    if (notices.NoInternet->IsActiveInScene()) return;
    notices.ExceptionRaiseNoInternet(RetryAtHome, [] {});
    notices.NoInternet->Get<ZovoraziPopup>()->PopupBtn->Object().SetActive(false);
}

static void TellOfFailure() {
    if (SplashScreen::Instance) return WhenStartIsGranted(OfferAreaAgain);
    if (!DashboardUI::Instance) return;
    DashboardConfig::Instance->Covered.reset();
    DashboardUI::Instance->SplashScreen->SetActive(true);
    ProcessConfig::Instance->CloseLoading(InsistOnRetry);
}

ENLIST(DownloadConfig::OnAreaNeeded, AskForArea);
ENLIST(DownloadConfig::OnAreaFailed, TellOfFailure);

void DownloadConfig::RaiseException() {
    StopTasks();
    if (SignInSceneManager::Instance)
        LoginConfig::Instance->SignInSceneExceptionRaise();
    else if (SplashScreen::Instance)
        WhenStartIsGranted([] { SplashScreen::Instance->ShowNewInternetPopup(); });
}
