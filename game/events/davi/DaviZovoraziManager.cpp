#include "game/events/davi/DaviZovoraziManager.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/davi/DaviTimer.h"
#include "game/foundation/constants/Screens.h"
#include "game/screens/InputLock.h"

COMPONENT(DaviZovoraziManager, OnLevelRetry);

using namespace Davi;

// ---- The scene ----

void DaviZovoraziManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

void DaviZovoraziManager::OnEnable() {
    isListening_ = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    if (isListening_) DaviTimer::StartListening();
}

void DaviZovoraziManager::OnDisable() {
    if (std::exchange(isListening_, false)) DaviTimer::StopListening();
}

void DaviZovoraziManager::OnDestroy() {
    if ((Instance && Instance.Get() != this) || _isRetrying || !DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);
    ServerDataConfig::DidLastPlayedLevelFail = false;
}

// ---- Its popups ----

static void Choose(const Ref<SceneObject>& normal, const Ref<SceneObject>& davi, const char* operation) try {
    normal->SetActive(!DaviDailyPuzzleController::IsDaviPuzzleLevel());
    davi->SetActive(DaviDailyPuzzleController::IsDaviPuzzleLevel());
} catch (...) {
    AnalyticsSDK::LogException("DaviZovoraziManager", operation);
    if (normal) normal->SetActive(true);
}

void DaviZovoraziManager::SetupPausePanel() { Choose(NormalLevelPasue, DaviLevelPause, "SetupPausePanel"); }
void DaviZovoraziManager::SetupQuitPanel() { Choose(NormalQuitPanel, DaviQuitPanel, "SetupQuitPanel"); }
void DaviZovoraziManager::EnableContinuePopup() { Choose(NormalContinuePopup, DaviContinuePopup, "EnableContinuePopup"); }
void DaviZovoraziManager::ActivateRetryPanel() { Choose(NormalRetryPanel, DaviRetryPanel, "ActivateRetryPanel"); }

// ---- Another attempt ----

Task<> DaviZovoraziManager::OnLevelRetry() try {
    if (ProcessConfig::IsBusy()) co_return;
    AudioManager::Instance->OnButtonClick();
    const int level = ServerDataConfig::CurrentDaviLevelIndex();
    std::string text = DaviDownloadManager::ReadLevel(level);
    if (text.empty()) {
        const InputLock quiet;
        co_await DaviDownloadManager::TryRedownloadCurrentLevel(level);
        text = DaviDownloadManager::ReadLevel(level);
    }
    // The home screen can tell the player what is wrong.
    if (text.empty()) co_return LostLevel::Instance->OnRestartButtonClick(true);
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    Preferences::SetInt(Constants::PlayerPrefsKeys::DAVI_LEVEL_SAVE_STATE, 0);
    LevelMapData::Instance->LoadDaviMapData(level, text);
    _isRetrying = true;
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    ProcessConfig::Instance->LoadScene(Constants::SceneName::ZOVORAZI, false);
} catch (...) {
    AnalyticsSDK::LogException("DaviZovoraziManager", "OnLevelRetry");
}
