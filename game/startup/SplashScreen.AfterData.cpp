#include "game/startup/SplashScreen.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/SkipHome.h"
#include "game/content/DownloadConfig.h"
#include "game/content/VersionedAddressablesController.h"
#include "game/device/AudioManager.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationManager.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/JigsawPuzzleInstance.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/localization/LocalizationManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/signin/FBLogin.h"
#include "game/store/StoreConfig.h"

using namespace Constants;
namespace Scenes = Constants::SceneName;
using namespace Constants::PlayerPrefsKeys;

static void CloseOverlay() {
    ProcessConfig& process = *ProcessConfig::Instance;
    if (process.IsLoading) process.CloseLoading([] { ProcessConfig::Instance->IsLoading = false; });
}

// ---- What waits for the player's record ----

void SplashScreen::HandleDataReceived() { Run(GoOnWithData()); }

// Whether the player has to answer something first. The answer starts all of this again.
bool SplashScreen::IsHeldByPrompt() {
    const bool areTermsDue = Preferences::GetInt(StaticData::IsAccepted) != 1 &&
                             (FirebaseData::IsPrivacyPolicyRequireV2() || FirebaseData::IsPrivacyPolicyRequire());
    if (areTermsDue) {
        CloseOverlay();
        OnPrivacyPolicyRequire();
        return true;
    }
    NotifyTrainRaceColdLaunchOnce();
    if (!IsNewerVersionOut()) {
        NoteInstalledUpdate();
        return false;
    }
    // Having put an optional update off is no way around one that is forced later.
    if (!IsUpdateForced() && Preferences::GetInt(StaticData::IsAppUpdateClosed) == 1) return false;
    CloseOverlay();
    IsAppUpdateFound();
    return true;
}

// The player can do without any of this: one step that fails costs neither the others nor the game.
static void Attempt(const char* step, const std::function<void()>& action) try { action(); } catch (...) {
    AnalyticsSDK::LogException("SplashScreen.GoOnWithData", step);
}

static void PrepareReminders() {
    NotificationConsole::Instance->Initilize();
    NotificationManager::ScheduleLocalNotifications();
    if ((Launch::Current.isFirstOpen || Launch::Current.isAppUpdate) && ServerDataConfig::CurrentLevelIndex() == 1)
        NotificationManager::ScheduleFirstOpenNotif();
}

static void PrepareStore() {
    if (StoreConfig::IsInitialized())
        StoreConfig::UpdateStore();
    else
        StoreConfig::InitializePurchase();
}

static void UpdateRecord() {
    ServerDataConfig::SetLastLevelWonDetailsFromPlayerPrefs();
    ServerDataConfig::SetAppVersion(Device::Facts().AppVersion);
    const ServerDataConfig::ServerData& player = *ServerDataConfig::Data();
    if (player.LivesData) player.LivesData->IsLivesApplicable = ExperimentHelper::IsLivesApplicable();
    if (player.UserProfileData) player.UserProfileData->DeviceLanguage = LocalizationManager::GetDeviceLanguageCode();
}

Task<> SplashScreen::GoOnWithData() try {
    FirebaseConfig& firebase = *FirebaseConfig::Instance;
    DownloadConfig::Instance->DownloadBundles();
    LogSplashTiming("SplashScreen_Total", splashStopwatch.Milliseconds());
    firebase.Init();
    if (IsHeldByPrompt()) co_return;

    Attempt("Reminders", PrepareReminders);
    Attempt("FBLogin", FBLogin::Init);
    firebase.IsDataFound = firebase.IsGameActivated = true;

    HandleAreaMovement();
    FixAreaTaskOrder();
    co_await ForceLoadJigsaw();

    if (Launch::Current.IsDataFetchMandatory) {
        ::Start(ServerConfig::Instance->SaveFCMToken());
        ::Start(NetworkData::StartCheckingConnection());
    }
    Attempt("Record", UpdateRecord);
    SetLapserRewardIfEligible();
    Attempt("Store", PrepareStore);

    CheckAndShowDownloadPopupIfNeeded();
    Preferences::SetInt(IS_FIRST_OPEN, 1);
} catch (...) {
    AnalyticsSDK::LogException("SplashScreen.GoOnWithData");
    HoldForNetwork();  // its button begins anew
}

// The pictures of the player's puzzle have a newer version that must not wait.
Task<> SplashScreen::ForceLoadJigsaw() {
    const auto puzzle = GetPuzzleInstance(ExperimentHelper::GetJigsawPuzzleInstanceVariableValue());
    if (!puzzle || !puzzle->ShouldForceLoad) co_return;
    const std::string name = puzzle->BundleIdentifier;
    const std::string version = puzzle->GetBundleVersion().empty() ? "unknown" : puzzle->GetBundleVersion();
    LogJigsawEventUpdate(puzzle->StartDate, puzzle->ParsedVersion(), name);
    const auto progress = ServerDataConfig::Player().UserEventProgressList->JigsawPuzzle;
    const Ref<VersionedAddressablesController> themes = VersionedAddressablesController::Instance;

    if (themes) try {
            co_await themes->ClearPuzzleCache(name, progress->BundleVersion);
            themes->ClearCache();
        } catch (const std::exception& problem) {
            AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "ForceDownload",
                                                                                  .phylum = "CacheCleanup",
                                                                                  .analyticsClass = name,
                                                                                  .order = version + "|" + problem.what()});
        }
    try {
        Stopwatch load;
        co_await themes->LoadPuzzleByVersionAsync(name, version, false);
        LogSplashTiming("JigsawPuzzleForceLoad", load.Milliseconds());
        progress->BundleVersion = version;
    } catch (...) {
        AnalyticsSDK::LogException("HandleDataReceived.cache version", name, version);
    }
}

// ---- Into the game ----

void SplashScreen::CheckAndShowDownloadPopupIfNeeded() {
    DownloadConfig& content = *DownloadConfig::Instance;
    content.StartBackgroundEventDownloads();
    if (content.CheckIfAnyDownloadRequired())
        ShowNewContentPopup([this] { OnCompleteDownload([this] { Run(DeferredLoadGameStart()); }); }, true, true);
    else if (content.shouldAreaDownloadRequired)
        content.LoadData();
    else
        HandleIsDataOverrideLogic();
}

Task<> SplashScreen::DeferredLoadGameStart() {
    co_await NextFrame();
    DownloadConfig::LoadGame();
}

void SplashScreen::HandleIsDataOverrideLogic() {
    if (SkipHome::IsDue()) return StartFirstLevel();
    CloseOverlay();
    quiet_.reset();
    // Whom a prompt holds back begins anew with its button.
    if (Launch::Current.CanStartPlay) OnGameStart();
}

// Sets the permission; who had it before learns so.
bool SplashScreen::GrantStart() {
    if (IsUserPermissionCatch) return false;
    IsUserPermissionCatch = true;
    Preferences::SetInt(StaticData::FirstTimePlayButtonClick, 1);
    return true;
}

void SplashScreen::OnGameStart() {
    if (!GrantStart()) return;
    quiet_.emplace();
    AutoEventCatch();
    AutoEventCatch.Clear();
}

void SplashScreen::StartFirstLevel() {
    GrantStart();
    if (AudioManager::Instance) AudioManager::Instance->Set_BackgroundClip(AudioManager::LevelMusic(), true);
    SkipHome::MakeUpForIt();
    ProcessConfig::Instance->LoadScene(Scenes::ZOVORAZI, true);
}

void SplashScreen::OnScreenIntroFinish() { ScreenIntro->SetActive(false); }
