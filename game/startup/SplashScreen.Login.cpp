#include "game/startup/SplashScreen.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/time/Workers.h"
#include "game/ads/AdManager.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/analytics/SessionManager.h"
#include "game/content/AddressablesRequestManager.h"
#include "game/events/jigsaw/content/JigsawFrameDownloadManager.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NewUserGrantExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/Server.h"
#include "game/foundation/constants/Size.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/social/UserProfileInfoResponse.h"

using namespace Constants;

Task<> SplashScreen::Timed(Task<> task, int64_t* milliseconds) {
    Stopwatch watch;
    co_await std::move(task);
    *milliseconds = watch.Milliseconds();
}

// ---- The login and what follows it ----

// A start that has begun anew meanwhile, for a cleared device or by the player's retry, leaves nothing more to this one.
Task<> SplashScreen::Initilize() {
    Stopwatch total;
    const int start = starts_;
    bool isSuccessful = false;
    try {
        co_await FetchAll(start);
        isSuccessful = true;
    } catch (...) {
        AnalyticsSDK::LogException("SplashScreen.Initilize");
    }
    LogSplashTiming("Initilize_Total", total.Milliseconds());
    if (start != starts_) co_return;

    // What the service didn't give, a returning player has on the device. Everybody else has been asked for the network, and then
    // the start begins anew; any other failure costs nobody the game.
    const bool needsNetwork = Launch::Current.isFirstOpen || Launch::Current.isAppUpdate || Launch::Current.isUserDeleted;
    if (!isSuccessful && needsNetwork && !Launch::Current.CanStartPlay) co_return;
    Launch::Current.isUserDataFetched = true;
    HandleDataReceived();
}

Task<> SplashScreen::FetchAll(int start) {
    ShowLoadingBar();
    SetProgress(loaderProgress + Size::SMALL_PROGRESS_2);

    Stopwatch both;
    int64_t loginTime = 0, serviceTime = 0;
    co_await All(Timed(LogIn(), &loginTime), Timed(InitializeExternalSDK(), &serviceTime));
    LogSplashTiming("RequestDataAsync", loginTime);
    LogSplashTiming("InitializeExternalSDK", serviceTime);
    LogSplashTiming("ParallelFetch_Total", both.Milliseconds());
    if (start != starts_) co_return;
    Launch::Current.isUserDataFetched = true;

    if (SessionManager::Instance && SessionManager::Instance->ShouldFetchProfileData) {
        Stopwatch profile;
        co_await GetExistingUserProfileData();
        LogSplashTiming("GetExistingUserProfileData", profile.Milliseconds());
    }
    Stopwatch userId;
    co_await ABTestHelper::RetryPendingSetUId();
    LogSplashTiming("ABTestHelper.RetryPendingSetUId", userId.Milliseconds());
    SetProgress(loaderProgress + Size::SMALL_PROGRESS_2);

    Stopwatch experiments;
    co_await ExperimentHelper::Configure(false, [this] { SetProgress(loaderProgress + Size::BIG_PROGRESS_2); });
    LogSplashTiming("ExperimentHelper.Configure", experiments.Milliseconds());
    SetProgress(loaderProgress + Size::SMALL_PROGRESS_2);
    Launch::Current.isExperimentFetched = true;

    if (ServerDataConfig::CurrentLevelIndex() >= FirebaseConfig::AD()->AdInitLevel)
        AdManager::TryInitializeAdsIfConsentAvailable();
    if (W2EAdCappingManager::Instance) W2EAdCappingManager::Instance->InitializeWithDependencies();
    W2ERecoveryManager::InitializeWithDependencies();
    ::Start(AddressablesRequestManager::Instance->InitializeAsync());

    Stopwatch frames;
    co_await InitializeFrameProgressForCompletedPuzzles();
    LogSplashTiming("InitializeFrameProgressForCompletedPuzzles", frames.Milliseconds());
    ABTestHelper::ValidateUserInstallCampaign();

    if (ServerDataConfig::CurrentLevelIndex() == 1 &&
        (Launch::Current.isFirstOpen || NewUserGrantExperimentHelper::IsNewUserGrantEnabled()))
        ServerConfig::Instance->SetFirebaseData();
    else if (!Launch::Current.isFirstOpen)
        AnalyticsSDK::SendEventsToServer(true);

    JigsawFrameDownloadManager::StartDownloadAllFrames();
    JigsawThemeDownloadManager::Instance->StartForPlayer();
    SetProgress(Size::NEAR_COMPLETION_PROGRESS);
    if (PersonalisedLevelTuningManager::Instance)
        PersonalisedLevelTuningManager::Instance->OnPersonalisedLevelTunningExperimentInitialized();
}

Task<> SplashScreen::LogIn() {
    co_await ServerConfig::Instance->RequestDataAsync([this] { SetProgress(loaderProgress + Size::SMALL_PROGRESS_1); });
}

Task<> SplashScreen::InitializeExternalSDK() {
    if (Launch::Current.isExternalSDKInitilized) co_return;
    const bool isStarted = co_await ABTestHelper::Initialize();
    if (!isStarted && (Launch::Current.isFirstOpen || Launch::Current.isAppUpdate)) {
        HoldForNetwork();
        throw std::runtime_error("AB Test isInitilized failed");
    }
    const std::string installation = AnalyticsSDK::GetInstallationId();
    ABTestHelper::SetIId(installation);
    if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->Setup();
    FirebaseConfig::Instance->SetCrashlyticsUserId(installation);
    Launch::Current.isExternalSDKInitilized = true;
}

// ---- How the player looks to others ----

Task<> SplashScreen::GetExistingUserProfileData() {
    static constexpr const char* tag = "SplashScreen.GetExistingUserProfileData";
    std::string answer;
    bool isReached = false;
    if (NetworkData::IsOnline()) try {
            answer = co_await NetworkService::GetAsync(ServerConfig::Instance->USER_PROFILE_DATA);
            isReached = true;
        } catch (...) {
            AnalyticsSDK::LogException(tag);
        }
    if (!isReached) co_return HoldForNetwork();

    try {
        UserProfileInfoResponse response;
        FromJson(answer, response);
        if (!SameIgnoringCase(response.status, API::Result::SUCCESS)) throw std::runtime_error("Response status is Failed");
        ServerConfig::Instance->ServerData->CurrentUserProfileInfo = response.data->UserProfileInfo;
        SessionManager::Instance->ShouldFetchProfileData = false;
    } catch (...) {
        // An answer that nobody can read says nothing about the network. The next launch asks again.
        AnalyticsSDK::LogException(tag);
    }
}
