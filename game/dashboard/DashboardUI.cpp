#include "game/dashboard/DashboardUI.h"

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/areas/AreaManager.h"
#include "game/areas/CameraHandler.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/settings/Login.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/Wallet.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/LogData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/leaderboard/GlobalLeaderboardController.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"

COMPONENT(DashboardUI);

void DashboardUI::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Extends::SetOverlays(Overlays);
    Strings::Changed.Add(this, [this] {
        ShowTotals();  // thousands are set apart in another way
        RefreshLevelHeaderUI();
    });
}

void DashboardUI::OnEnable() { DashboardScore::OnScoreUpdate.Add(this, &DashboardUI::ScoreUpdated); }
void DashboardUI::OnDisable() { DashboardScore::OnScoreUpdate.RemoveOf(this); }

void DashboardUI::OnStart() {
    SetFOVForDeviceType();
    ShowTotals();
    ProcessConfig::Instance->DisalbeLoadingText();
    AdManager::RecoverAdStateIfNeeded();
    LevelDifficultyIndicator::Instance->UpdateDashboardDifficultyIndicator();
    AnalyticsSDK::LogUIViewedEvent(Object(), {.phylum = std::to_string(CurrentArea())});
    NavigationManager::ClearStackExceptTop();
    if (const auto& session = GlobalLeaderboardSessionManager::Instance) session->FetchAndCacheFromApiAsync();
    ShowPendingLevelReward();

    ResetStaleEvents();
    if (DashboardAutoOpen::IsTrigger({TriggerName::DAVI_LEVEL_WIN}))
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::PET_ACTIVITY);
    FetchEvents();

    RefreshLevelHeaderUI();
    LoadingLevelText->SetValue(std::to_string(ServerDataConfig::CurrentLevelIndex()));
    LoadingLevelText->Object().SetActive(LogData::IsInternalUser());
    FadeIn(true);
    Login::SignInSilently();
    DownloadConfig::UnloadPreviousAssetBundle();
    if (const auto& leaderboard = GlobalLeaderboardController::Instance) leaderboard->SetEventUI();
}

int DashboardUI::CurrentArea() {
    return AreaManager::Instance ? AreaManager::Instance->CurrentArea : ServerDataConfig::CurrentAreaUnlockedIndex();
}

void DashboardUI::LogClick(const char* button) const {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                    .phylum = button,
                                    .value3 = Constants::AnalyticsConstants::BUTTON_CLICK});
}

// The castle is drawn as a tablet sees it; a phone's narrower view brings it closer.
void DashboardUI::SetFOVForDeviceType() { CameraManager::Instance->SetFOVForDeviceType(); }

void DashboardUI::ShowPendingLevelReward() {
    using namespace Constants::PlayerPrefsKeys;
    if (Preferences::GetInt(IS_START_COLLECTED) == 1) {
        const Ref<Text>& coins = Wallet->Wallet_Coin_Txt;
        coins->SetText(std::to_string(Preferences::GetInt(LEVEL_REWARD_COINS)));
        coins->Object().SetActive(true);
    } else {
        OverlayHUD->Object().SetActive(false);
        LevelWalletStarPopup->SetActive(false);
    }
}
