#include "game/content/DownloadConfig.h"
#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/time/Workers.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Size.h"
#include "game/match/GameManager.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SplashScreenLoader.h"
#include "game/social/signin/SignInSceneManager.h"
#include "game/startup/SplashScreen.h"
#include "game/store/StoreConfig.h"

using namespace Constants;
namespace Scenes = Constants::SceneName;
using namespace Constants::PlayerPrefsKeys;
namespace Words = Constants::AnalyticsConstants::Game;

// ---- The castle area ----

static void OnAreaReady() {
    if (const Ref<SplashScreen>& splash = SplashScreen::Instance) {
        splash->UpdateLoadingText(100);
        // The area was all that the start still waited for: its prompts are answered, and nothing else is missing.
        const bool isPastPrompts = Launch::Current.isExperimentFetched && FirebaseConfig::Instance->IsDataFound;
        if (isPastPrompts && Launch::Current.CanStartPlay && !DownloadConfig::Instance->CheckIfAnyDownloadRequired())
            splash->IsUserPermissionCatch = true;
    }
    DownloadConfig::LoadGame();
}

void DownloadConfig::DownloadBundles() {
    if (IsCurrentAreaLoaded()) return LoadGame();
    Action.Clear();
    Action.Add(this, OnAreaReady);
    ServerConfig& player = *ServerConfig::Instance;
    if (player.LoginData.LoginMedium == ServerDataConfig::LoginType::Guest) player.LoginData.PhotoURL = player.RandomURL();
    player.UpdateProfile();
    DownloadCurrentArea();
}

void DownloadConfig::ResetLoginData() {
    if (const auto& spin = SpinWheelTimeHandle::Instance) {
        spin->RestoreData();
        spin->IsFreeTimeCompleted = spin->IsFreeSpinEarn = false;
    }
    if (const auto& harvest = CoinHarvestTimeHandle::Instance) {
        harvest->RestoreData();
        harvest->HarvestTimeCompleted = harvest->IsHarvestCompleted = false;
    }
    ProcessConfig::Instance->IsRebooting = false;
    DownloadBundles();
}

// ---- The first scene of the game ----

// Goes on whether they can be had or not: without live events there is still a game. False when it can't even ask for them.
static bool PrepareEvents(std::function<void()> next) try {
    if (EventManager::Instance)
        EventManager::Instance->FetchAndPrepareEvents([next](bool /*isSuccessful*/) { Later(next); });
    else
        Later(next);
    return true;
} catch (...) {
    AnalyticsSDK::LogException("DwonloadConfig.LoadGame");
    return false;
}

static bool IsDaviLevelSaved() { return Preferences::GetInt(DAVI_LEVEL_SAVE_STATE) == 1; }

static constexpr auto LevelMismatch = "level mismatch";

// Why the unfinished level can't be taken up again; none when it can.
static const char* FaultOf(const GameStateData& saved) {
    if (ServerDataConfig::CurrentLevelIndex() != saved.LevelIndex) return LevelMismatch;
    // Whatever goes wrong in that level, it does so twice at most.
    if (saved.RestoreCount >= 2) return "Max restore limit reached";
    if (GameStateHelper::CheckFileExpired(saved.SaveStateTime, IsDaviLevelSaved())) return "file expired";
    if (!GameStateManager::ValidateHash()) return "Invalid hash";
    if (!IsDaviLevelSaved()) return nullptr;
    // A puzzle starts afresh only from its popup at home.
    if (!GameStateManager::IsGameStateValid()) return Words::INVALID_GAME_STATE;
    if (GameStateManager::IsInvalidBoard(saved)) return Words::INVALID_BOARD;
    if (DaviDownloadManager::ReadLevel(ServerDataConfig::CurrentDaviLevelIndex()).empty()) return "puzzle missing";
    return nullptr;
}

// The level starts afresh.
static void Discard(const char* reason) {
    GameStateManager::ResetSaveState(reason);
    Preferences::SetInt(GAME_STATE_SAVE_SUCCESS, 0);
}

static void ShowProgress(int progress) {
    if (SplashScreen::Instance) SplashScreen::Instance->splashScreenLoader->UpdateProgress(progress);
}

static void LoadHome() {
    ShowProgress(Size::EVENT_MANAGER_PROGRESS_COMPLETE);
    Templates::Find(std::string("Scenes/") + Scenes::ZOVORAZI);  // or the first way into a level would falter
    ProcessConfig::Instance->LoadScene(Scenes::DASHBOARD, false);
}

static void LogFault(const char* fault) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::SAVE_STATE, {.kingdom = Words::LOAD_DATA, .value = 0, .value3 = fault});
}

static void OpenSavedLevel() {
    StoreConfig::ResetStoreUI();
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(IsDaviLevelSaved());
    if (!GameStateManager::LiesOnLayoutOfNextLevel()) {
        DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);
        LogFault(LevelMismatch);
        return LoadHome();
    }
    ProcessConfig::Instance->LoadScene(Scenes::ZOVORAZI, false);
    ::Start(MonthlyPassThemeManager::Init());
}

static void ResumeLevel(const GameStateData& saved) {
    if (!GameStateManager::IsGameStateValid())
        Discard(Words::INVALID_GAME_STATE);
    else if (GameStateManager::IsInvalidBoard(saved))
        Discard(Words::INVALID_BOARD);
    if (const Ref<SplashScreen>& splash = SplashScreen::Instance) {
        splash->splashScreenLoader->Object().SetActive(false);
        splash->LoadingText->Object().SetActive(true);
    }
    ProcessConfig::Instance->EnableLeafLoader();
    if (!PrepareEvents(OpenSavedLevel)) ProcessConfig::Instance->LoadScene(Scenes::DASHBOARD, true);
}

static void OpenHome() {
    ShowProgress(Size::EVENT_MANAGER_PROGRESS);
    const bool isPreparing = PrepareEvents([] {
        StoreConfig::ResetStoreUI();
        LoadHome();
    });
    if (!isPreparing) LoadHome();
}

// For a player who changes to a new account at home. The start opens the first level by itself.
static void OpenFirstLevel() {
    if (!DashboardConfig::Instance) return;
    if (AudioManager::Instance) AudioManager::Instance->Set_BackgroundClip(AudioManager::LevelMusic(), true);
    ProcessConfig::Instance->LoadScene(Scenes::ZOVORAZI, true);
}

// The start may hold the player back. What it has to wait for opens the game later.
static bool IsGateOpen() {
    const Ref<SplashScreen>& splash = SplashScreen::Instance;
    if (!splash) return true;
    if (!Launch::Current.CanStartPlay) return false;
    if (splash->IsUserPermissionCatch) return true;
    splash->AutoEventCatch.Clear();
    splash->AutoEventCatch.Add(&DownloadConfig::LoadGame);
    return false;
}

static Task<> OpenGame() {
    if (!IsGateOpen()) co_return;
    co_await NextFrame();
    // Another call has come first. The home screen is loaded anew: its area or its player is another one now.
    if (GameManager::Instance || (ProcessConfig::Instance->IsSceneUpdating && !SignInSceneManager::Instance)) co_return;

    const bool isLevelSaved = Preferences::GetInt(GAME_STATE_SAVE_SUCCESS) == 1;
    const auto saved = GameStateManager::GetData();
    const char* fault = isLevelSaved ? FaultOf(*saved) : nullptr;
    if (isLevelSaved && !fault) co_return ResumeLevel(*saved);
    if (SignInSceneManager::Instance) co_return SignInSceneManager::Instance->OnLoginComplete();
    if (ServerDataConfig::CurrentLevelIndex() < 2) co_return OpenFirstLevel();
    if (fault) LogFault(fault);
    OpenHome();
}

void DownloadConfig::LoadGame() { ::Start(OpenGame()); }
