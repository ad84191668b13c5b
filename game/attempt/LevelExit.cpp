#include "game/attempt/LevelExit.h"

#include <functional>

#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/PlayingHandle.h"
#include "game/attempt/SkipHome.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreUI.h"
#include "game/win/Celebration.h"

namespace Scenes = Constants::SceneName;

using AdType = LevelWinIntertitialAdType;

COMPONENT(LevelExit, QuitBtn, Retry_Btn, GameoverCloseBtn);

// Coins from a wallet or a chest enter the record in the middle of a level, and nobody else may save them.
static void Load(const std::string& scene) {
    ServerConfig::Instance->SaveLocalData();
    ProcessConfig::Instance->LoadScene(scene, false);
}

void LevelExit::HandleSceneChange(bool isUserWon, const std::string& screenName, AdType levelWinIntertitialAdType,
                                  bool shouldShowRetryPopup) {
    if (isHandleSceneChangeProcessing) return;
    IsUserWon = isUserWon;
    isHandleSceneChangeProcessing = true;
    Run(LeaveLevel(screenName, levelWinIntertitialAdType, shouldShowRetryPopup));
}

Task<> LevelExit::LeaveLevel(std::string screenName, AdType type, bool shouldShowRetryPopup) {
    Hold busy(isHandleSceneChangeProcessing);
    try {
        const Ref<ZerirarCastleGameManager>& castle = ZerirarCastleGameManager::Instance;
        if (castle && castle->ShouldShowZerirarCastleProgress())
            co_await ShowCastle(screenName, type, shouldShowRetryPopup);
        else if (IsUserWon && SkipHome::IsDue())
            GoToNextLevel(type);
        else
            ShowInterstitialAndLoadScene(type, IsUserWon, screenName);
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameUIManager.HandleSceneChange", problem);
    }
}

// ---- Ziraza's castle shows how far the player has climbed ----

Task<> LevelExit::ShowCastle(std::string screenName, AdType type, bool shouldShowRetryPopup) {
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
                LostLevel::Instance->OnGameOver();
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

// ---- A new player goes on at once ----

void LevelExit::GoToNextLevel(AdType type) {
    AdAfterLevel::ShowLevelCompleteIntertialAd(type, true);
    SkipHome::MakeUpForIt();
    AnalyticsSDK::SendEventsToServer(false);
    Load(Scenes::ZOVORAZI);
}

void LevelExit::ShowInterstitialAndLoadScene(AdType type, bool isUserWon, const std::string& destination) try {
    Load(AdAfterLevel::NextScene(type, isUserWon, destination));
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.ShowInterstitialAndLoadScene", problem);
    Load(destination);
}

// ---- Home, or another try ----

static void PlayHomeMusic() { AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, true); }
static bool IsWon() { return !PlayingHandle::Instance->IsLevelFailed; }

void LevelExit::Back_Btn() {
    PlayHomeMusic();
    HandleSceneChange(IsWon(), Scenes::DASHBOARD, IsWon() ? AdType::LEVEL_WIN : AdType::LEVEL_FAILED, false);
}

void LevelExit::QuitBtn() {
    if (!ProcessConfig::IsBusy()) Run(QuitAnim());
}

Task<> LevelExit::QuitAnim() {
    co_await Seconds(0.3);
    PlayHomeMusic();
    HandleSceneChange(IsWon(), Scenes::DASHBOARD, AdType::NONE, false);
}

void LevelExit::Retry_Btn() {
    if (!ProcessConfig::IsBusy()) Run(RetryBtnAnim());
}

Task<> LevelExit::RetryBtnAnim() {
    co_await Seconds(0.25);
    if (ServerDataConfig::TotalCoins() < PlayingScore::Instance->Entry_Fee)
        StoreUI::Instance->OnPurchaseButtonClick();
    else
        HandleSceneChange(IsWon(), Scenes::ZOVORAZI, AdType::LEVEL_RETRY, false);
}

void LevelExit::GameoverCloseBtn() {
    if (!ProcessConfig::IsBusy()) Run(GameoverCloseBtnAnim());
}

Task<> LevelExit::GameoverCloseBtnAnim() {
    co_await Seconds(0.25);
    Back_Btn();
}
