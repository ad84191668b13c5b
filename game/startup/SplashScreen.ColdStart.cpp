#include <algorithm>
#include <memory>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/time/Clock.h"
#include "game/abtest/Constants.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/analytics/sdk/Constants.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Server.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationManager.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SplashScreenLoader.h"
#include "game/startup/SplashScreen.h"

using namespace Constants;
namespace Scenes = Constants::SceneName;
using namespace Constants::PlayerPrefsKeys;
using Constants::ABTestVariables::LatestVersionAndVariantIds;

void SplashScreen::Restart() {
    ++starts_;
    Run(ColdStart());
}

// ---- What this launch needs ----

bool SplashScreen::CheckIsAppVersionChanged() { return Device::Facts().AppVersion != Preferences::GetText(CURRENT_APP_VERSION); }

// Other launches can go on with what is on the device.
static bool IsNetworkMandatory() {
    return !Preferences::Has(IS_FIRST_OPEN) || SplashScreen::CheckIsAppVersionChanged() ||
           Preferences::GetInt(INTERNET_MANDATORY_ON_NEXT_LAUNCH) == 1;
}

static void SetRequestTimeout(int seconds) {
    API::TIMEOUT_IN_SECONDS = seconds;
    HM::Tessary::Constants::API::TIMEOUT_IN_SECONDS = seconds;
    ABTestSDK::Constants::API::TIMEOUT_IN_SECONDS = seconds;
}

// Reports and experiments serve the game's makers: the player can go on without them.
static Task<bool> InitializeAnalytics() try { co_return co_await AnalyticsSDK::Initialize(); } catch (...) {
    AnalyticsSDK::LogException("SplashScreen.InitializeAnalytics");
    co_return false;
}

// A sign-in or sign-out that the app was closed on is finished first.
Task<> SplashScreen::ResumeSignIn() {
    co_await InitializeAnalytics();
    GetExperimentDataFromFile(ABTestVariables::slugs);
    co_await InitializeExternalSDK();
    ::Start(NetworkData::StartCheckingConnection());  // the start that follows a sign-in takes that for done
    IsUserPermissionCatch = Launch::Current.CanStartPlay = true;
    ProcessConfig::Instance->LoadScene(Scenes::SIGN_IN, false);
}

Task<> SplashScreen::ColdStart() {
    co_await NextFrame();  // the loading bar and all else that the scene brings have started
    if (Reporter) Reporter->SetActive(false);
    LoadingTextSetter();
    loaderProgress = 0;

    if (Preferences::GetInt(IS_USER_IN_SIGN_IN_PROCESS) == 1) {
        co_await ResumeSignIn();
        co_return;
    }
    const bool isSessionRestart = Preferences::GetInt(IS_SESSION_RESTART) == 1;
    if (isSessionRestart) {
        Preferences::SetInt(IS_SESSION_RESTART, 0);
        ZerirarCastleEventController::ResetStartPopupSessionState();
        TrainRaceEventController::ResetEntryPopupSessionState();
    }
    Launch::Current.IsDataFetchMandatory = !isSessionRestart;

    splashStopwatch = Stopwatch();
    GetExperimentDataFromFile(ABTestVariables::slugs);
    Stopwatch language;
    co_await EnsureLanguageInitializedAsync();
    LogSplashTiming("EnsureLanguageInitializedAsync", language.Milliseconds());
    splashScreenLoader->Initialize();

    const bool isNetworkMandatory = IsNetworkMandatory();
    if (isNetworkMandatory) {
        Launch::Current.isAppUpdate = CheckIsAppVersionChanged();
        if (!NetworkData::IsInternetConnection()) {
            Launch::Current.CanStartPlay = false;
            ShowNewInternetPopup();
            co_return;
        }
    }
    ShowLoadingBar();
    SetRequestTimeout(isNetworkMandatory ? API::FIRST_LAUNCH_TIMEOUT_IN_SECONDS : API::SUBSEQUENT_LAUNCH_TIMEOUT_IN_SECONDS);
    SetProgress(loaderProgress + Size::BIG_PROGRESS_2);

    Stopwatch analytics;
    Launch::Current.IsAnalyticsInitilized = co_await InitializeAnalytics();
    LogSplashTiming("AnalyticsSDK.Initialize", analytics.Milliseconds());
    SetProgress(loaderProgress + Size::BIG_PROGRESS_1);
    NetworkData::SetIsOnline(Launch::Current.IsAnalyticsInitilized && NetworkData::IsInternetConnection());

    if (!Launch::Current.IsAnalyticsInitilized && !Preferences::Has(IS_FIRST_OPEN)) {
        ShowNewInternetPopup();
        co_return;
    }
    ServerDataConfig::SetAppVersion(Device::Facts().AppVersion);
    Launch::Current.CanStartPlay = true;
    NoteFirstLaunch();
    NoteNotificationPermission();
    NoteSecondDay();
    AnalyticsSDK::LogUIViewedEvent(Object());
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::APP_LAUNCH);
    Run(Initilize());
}

// ---- Its parts ----

std::map<std::string, LatestVersionAndVariantIds>& SplashScreen::GetExperimentDataFromFile(std::span<const char* const> slugs) {
    auto& known = ABTestVariables::experimentData;
    const std::string stage = ABTestVariables::STAGE_ENVIRONMENT;
    auto whole = [](const Json& value) {
        int64_t number;
        if (!value.Get(number)) throw BadJson("A version or variant that is no number");
        return static_cast<int>(number);
    };
    try {
        const Json file = Json::Parse(FileHandler::ReadFileFromResources(ABTestVariables::saveFilePathBuild));
        std::vector<const char*> wanted(slugs.begin(), slugs.end());
        wanted.insert(wanted.end(), std::begin(Constants::Event::Slugs), std::end(Constants::Event::Slugs));
        for (const char* slug : wanted) {
            LatestVersionAndVariantIds data;
            for (const Json& experiment : file.Items()) {
                if (experiment["slug"].AsText() != slug) continue;
                if (experiment.Has("latestVersion_" + stage)) data.LatestVersion = whole(experiment["latestVersion_" + stage]);
                for (const Json& id : experiment["variantIds_" + stage].Items()) data.VariantIds.push_back(whole(id));
                break;
            }
            known[slug] = data;
        }
    } catch (const std::exception&) {
        // Those that were read before stay.
    }
    return known;
}

Task<> SplashScreen::EnsureLanguageInitializedAsync() try {
    static constexpr const char* tag = "SplashScreen.EnsureLanguageInitializedAsync";
    static constexpr float longest = 3, longestFrame = 0.5f;  // the time that the app is away hardly counts
    const Ref<LocalizationManager> languages = LocalizationManager::Instance;
    if (!languages) co_return;

    const bool isChosen = Preferences::Has(StaticData::Localization);
    const std::string language = isChosen ? LocalizationManager::GetLanguageCode(Preferences::GetInt(StaticData::Localization))
                                          : LocalizationManager::GetDeviceLanguageCode();
    auto isDone = std::make_shared<bool>(false);
    languages->ChangeLanguage(language, !isChosen, [isDone] { *isDone = true; });
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT, {.kingdom = tag, .phylum = language});
    for (float waited = 0; !*isDone && waited < longest; waited += std::min(Clock::RealDelta(), longestFrame))
        co_await NextFrame();
    if (!*isDone)
        AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = tag, .phylum = "3 seconds timeout"});
} catch (...) {
    AnalyticsSDK::LogException("SplashScreen.EnsureLanguageInitializedAsync");
}

// ---- What is reported once ----

void SplashScreen::NoteFirstLaunch() {
    if (Preferences::Has(FIRST_LAUNCH_TIMESTAMP)) return;
    if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->onAppFirstOpen();
    AnalyticsSDK::LogFirstAppOpen();
    Preferences::SetFloat(FIRST_LAUNCH_TIMESTAMP, static_cast<float>(DateTime::UtcNow().ToUnixMilliseconds()));
    Launch::Current.isFirstOpen = true;
}

// Newer devices allow an app no notices until the player agrees. Older ones allow them until the player objects.
void SplashScreen::NoteNotificationPermission() {
    const bool mustAsk = NotificationPermission::MustBeAsked();
    const bool isGranted = (Launch::Current.isFirstOpen && !mustAsk) || NotificationPermission::IsGranted();
    const int known = Preferences::GetInt(NOTIFICATION_PERMISSION, !mustAsk);
    if (!Launch::Current.isFirstOpen && isGranted == (known == 1)) return;
    NotificationPermissionManager::NoteChange(isGranted);
    if (mustAsk && !isGranted) Preferences::SetInt(NOTIF_PERMISSION_DENIAL, Launch::Current.isFirstOpen ? 1 : 2);
}

// The player is back on the day after the first one.
void SplashScreen::NoteSecondDay() {
    if (Preferences::GetInt(HAS_SENT_D1_RETAINED_EVENT) != 0) return;
    const auto first = static_cast<int64_t>(Preferences::GetFloat(FIRST_LAUNCH_TIMESTAMP));
    if (DateTime::FromUnixMilliseconds(first).ToLocal().Date().AddDays(1) != DateTime::Now().Date()) return;
    if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->sendCustomEvent(Appsflyer::Events::D1_RETAINED, {});
    Preferences::SetInt(HAS_SENT_D1_RETAINED_EVENT, 1);
}
