#include <functional>

#include "engine/motion/Tween.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdSceneManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/win/Celebration.h"

using AdType = LevelWinIntertitialAdType;

static constexpr auto Home = "Dashboard";
static constexpr auto Level = "ZovOrazi";

// Coins from a wallet or a chest enter the record in the middle of a level, and nobody else may save them.
static void Load(const std::string& scene) {
    ServerConfig::Instance->SaveLocalData();
    ProcessConfig::Instance->LoadScene(scene, false);
}

void GameUIManager::HandleSceneChange(bool isUserWon, const std::string& screenName, AdType levelWinIntertitialAdType,
                                      bool shouldShowRetryPopup) {
    if (isHandleSceneChangeProcessing) return;
    IsUserWon = isUserWon;
    isHandleSceneChangeProcessing = true;
    Run(LeaveLevel(screenName, levelWinIntertitialAdType, shouldShowRetryPopup));
}

Task<> GameUIManager::LeaveLevel(std::string screenName, AdType type, bool shouldShowRetryPopup) {
    Hold busy(isHandleSceneChangeProcessing);
    try {
        const Ref<ZerirarCastleGameManager>& castle = ZerirarCastleGameManager::Instance;
        if (castle && castle->ShouldShowZerirarCastleProgress())
            co_await ShowCastle(screenName, type, shouldShowRetryPopup);
        else if (IsUserWon && ServerDataConfig::CurrentLevelIndex() <= ExperimentHelper::SkipDashboardTillLevel().value_or(1))
            GoToNextLevel(type);
        else
            ShowInterstitialAndLoadScene(type, IsUserWon, screenName);
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameUIManager.HandleSceneChange", problem);
    }
}

// ---- Ziraza's castle shows how far the player has climbed ----

Task<> GameUIManager::ShowCastle(std::string screenName, AdType type, bool shouldShowRetryPopup) {
    InputController::Instance->EnableInput();
    const auto progress = ZerirarCastleEventController::GetUserZerirarCastleEventProgress();
    const Shared<ZerirarCastleEvent> event = EventManager::Instance ? EventManager::Instance->GetZerirarCastleEvent() : nullptr;
    if (IsUserWon) {
        Celebration::Instance->DisableLevelWinUI();
        Motion::StopAll();
    } else {
        PlayingHandle::Instance->UpdateLevelRetriesCount();
    }
    const bool isWin = IsUserWon && event && event->RemainingPlayableEventTime().TotalSeconds() > 0;
    const auto leave = [=, this] { ShowInterstitialAndLoadScene(type, IsUserWon, screenName); };
    std::function<void()> next = [=] {
        try {
            if (shouldShowRetryPopup) {
                PlayingHandle::Instance->OnGameOver();
                GameManager::Instance->Current_Game_State = Game_States::OVER;
            } else if (event && progress && progress->IsPrizeOwed()) {
                ZerirarCastleEventScreens::Instance->ShowRewardViewFromZovOrazi(
                    ZerirarCastleEventController::Instance->GetRewardCount(), progress->CurrentEventFinalParticipantsCount,
                    leave);
            } else {
                leave();
            }
        } catch (const std::exception& problem) {
            ReportToDevelopers("GameUIManager.HandleSceneChange.ActionCallback", problem);
        }
    };
    co_await ZerirarCastleGameManager::Instance->ShowZerirarCastle(isWin, next);
}

// ---- A new player goes on at once. The home screen won't hand out the reward, so it is given here. ----

void GameUIManager::GoToNextLevel(AdType type) {
    ShowLevelCompleteIntertialAd(type, true);
    RewardController::GrantPendingReward();

    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::LEVEL_START,
        AnalyticsSDK::GetProperties("auto_level_start", "dashboard_skip", {}, ServerDataConfig::LevelIndexForAnalytics(),
                                    ServerDataConfig::LevelAttemptsForAnalytics()));
    AnalyticsSDK::SendEventsToServer(false);
    Load(Level);
}

// ---- Ads between levels ----

void GameUIManager::ShowLevelCompleteIntertialAd(AdType type, bool isUserWon) try {
    using Placement = InterstitialAdPlacement;
    const bool isBonusLevel = GameManager::Instance->IsBonusLevel;
    if (type == AdType::LEVEL_RETRY)
        AdManager::ShowInterstitial(3, Placement::OnLevelFailed);
    else if (type == AdType::LEVEL_FAILED && !isBonusLevel)
        AdManager::ShowInterstitial(1, Placement::OnLevelQuit);
    else if (type == AdType::LEVEL_WIN && !isBonusLevel)
        AdManager::ShowInterstitial(3, isUserWon ? Placement::OnLevelSuccess : Placement::OnLevelFailed);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.ShowLevelCompleteIntertialAd", problem);
}

void GameUIManager::ShowInterstitialAndLoadScene(AdType type, bool isUserWon, const std::string& destination) try {
    using Placement = InterstitialAdPlacement;
    if (destination != Home) {
        ShowLevelCompleteIntertialAd(type, isUserWon);
        return Load(destination);
    }
    bool hasAd = false;
    Placement placement = Placement::OnLevelQuit;
    if (!GameManager::Instance->IsBonusLevel) {
        if (type == AdType::LEVEL_WIN) placement = isUserWon ? Placement::OnLevelSuccess : Placement::OnLevelFailed;
        if (type == AdType::LEVEL_WIN || type == AdType::LEVEL_FAILED)
            hasAd = AdManager::WillShowInterstitial(type == AdType::LEVEL_WIN ? 3 : 1, placement);
    }
    if (hasAd) {
        AdSceneManager::Destination = destination;
        AdSceneManager::Placement = placement;
    }
    Load(hasAd ? "AdScene" : destination);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.ShowInterstitialAndLoadScene", problem);
    Load(destination);
}
