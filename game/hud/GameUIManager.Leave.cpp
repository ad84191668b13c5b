/*
 * Takes the player out of a level. HandleSceneChange lets one departure through at a time and
 * starts LeaveLevel, which picks one of three ways: the castle screen first, straight on to the
 * next level, or an advert and then a scene. The castle way is given a callback that may bring up
 * the game-over popup or a prize instead of leaving at once. Scenes are loaded through Load, which
 * saves the record beforehand.
 */
#include <functional>

#include "engine/motion/Tween.h"
#include "game/ads/AdAfterLevel.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/attempt/SkipHome.h"
#include "game/events/EventManager.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"

using AdType = LevelWinIntertitialAdType;

// Coins from a wallet or a chest enter the record in the middle of a level, and nobody else may save them.
static void Load(const std::string& scene) {
    ServerConfig::Instance->SaveLocalData();
    ProcessConfig::Instance->LoadScene(scene, false);
}

void GameUIManager::HandleSceneChange(bool isUserWon, const std::string& screenName, AdType levelWinIntertitialAdType,
                                      bool shouldShowRetryPopup) {
    // Drops a second call while one is under way; the flag goes up before the coroutine starts, so
    // no tap can slip in between.
    if (isHandleSceneChangeProcessing) return;
    IsUserWon = isUserWon;
    isHandleSceneChangeProcessing = true;
    Run(LeaveLevel(screenName, levelWinIntertitialAdType, shouldShowRetryPopup));
}

// The name is taken by value because the coroutine can outlive the caller's string.
Task<> GameUIManager::LeaveLevel(std::string screenName, AdType type, bool shouldShowRetryPopup) {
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

Task<> GameUIManager::ShowCastle(std::string screenName, AdType type, bool shouldShowRetryPopup) {
    InputController::Instance->EnableInput();
    const auto progress = ZerirarCastleEventController::GetUserZerirarCastleEventProgress();
    const Shared<ZerirarCastleEvent> event = EventManager::Instance ? EventManager::Instance->GetZerirarCastleEvent() : nullptr;
    if (IsUserWon) {
        DisableLevelWinUI();
        Motion::StopAll();
    } else {
        PlayingHandle::Instance->UpdateLevelRetriesCount();
    }
    // For the castle a win counts just while its event exists and has time left; a level won after
    // that is passed on as no win.
    const bool isWin = IsUserWon && event && event->RemainingPlayableEventTime().TotalSeconds() > 0;
    const auto leave = [=, this] { ShowInterstitialAndLoadScene(type, IsUserWon, screenName); };
    // Handed to the castle screen as the way on, with its own catch because it may run outside
    // LeaveLevel's try block. The order matters: a retry popup ends the game without changing the
    // scene, an owed prize comes before leaving and receives leave as its last argument, and
    // otherwise the scene changes at once.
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

// ---- A new player goes on at once ----

void GameUIManager::GoToNextLevel(AdType type) {
    AdAfterLevel::ShowLevelCompleteIntertialAd(type, true);
    SkipHome::MakeUpForIt();
    AnalyticsSDK::SendEventsToServer(false);
    // Comes last because it changes the scene; the advert, the analytics and SkipHome have had
    // their turn by then.
    Load("ZovOrazi");
}

void GameUIManager::ShowInterstitialAndLoadScene(AdType type, bool isUserWon, const std::string& destination) try {
    Load(AdAfterLevel::NextScene(type, isUserWon, destination));
} catch (const std::exception& problem) {
    // Trouble with the advert must not keep the player here, so the requested destination is
    // loaded directly.
    ReportToDevelopers("GameUIManager.ShowInterstitialAndLoadScene", problem);
    Load(destination);
}
