#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

enum class AdPlacement;

// One attempt at a level: starts it, afresh or where it was interrupted, and ends it, won, lost or given up, with all ways to go
// on that a lost level offers.
class PlayingHandle : public Component {
public:
    using Action = std::function<void()>;

    static inline Ref<PlayingHandle> Instance;
    static inline Event<> OnLevelOverOpen;  // the level-failed popup is filled: boosters for the next try are offered

    bool IsLevelFailed = false;
    bool isOnGameWinCalled = false;
    // Whoever watched one of these sees no other ad at the end of the level.
    bool HasWatchedRewardedAd = false;
    bool HasWatchedPlus3Ad = false;

    void LevelStart();  // the level scene calls it

    // The layout loader calls it for a level that goes on: the counters are as they were.
    void RestoreGameState();
    // Runs the action after this many seconds of real time.
    void SetEvent(Action action, float Secounds);
    // "Level 12", or "Round 3" in the league. `showPrevious`: of the level that was just won.
    std::string GetLevelHeaderText(bool showPrevious) const;

    // ---- Pausing and leaving: PlayingHandle.Leave.cpp ----

    void OnPauseButtonClick();
    void ClosePauseButtonClick();         // gives up from the pause popup
    void CloseSpecialPauseButtonClick();  // the same from the dog's
    // Asks first, if there is something to lose.
    void OnLeaveButtonClick(Action action);
    void OnExitButton();
    // `IsDirectClose`: straight home, without the level-failed popup.
    void OnExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound);
    void HandleExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound);
    void UpdateLevelRetriesCount();  // once for an attempt, by whichever way it is lost
    // Takes part in the climb of Ziraza's castle, which a lost level ends.
    static bool IsClimbingCastle();
    static void DismissNoAdsUI(const char* tag);
    // Tells the train race how the level ended, if there is one. `tag`: for a failure.
    static void NotifyTrainRace(void (*notify)(), const char* tag);

    // ---- The level is won: PlayingHandle.Won.cpp ----

    void OnGameWin();
    void LevelWinEvent();
    void OfferCoinsForAd();  // on the win popup, if there is an ad
    void EnableLevelWinAdButton(const std::string& rewardText);
    void DisableLevelWinAdButtons();
    void OnTapToSkipClick();
    void StartJumpingCards();  // again and again, until StopJumpingCards
    void StopJumpingCards() { jumpingCards_.Stop(); }
    void SpawnJumpingCards();

    // ---- The level is lost: PlayingHandle.Lost.cpp ----

    // A new player who runs short of coins leaves a lost level at once, for a gift on the home screen.
    static bool IsMysteryRewardDue();
    void OnGameOver();
    void AfterBombBlast();
    void OnRestartButtonClick(bool IsClose);
    void OnBoosterInfoClick();
    void CloseBoosterInfoClick();

    // ---- Coins and cards, bought or for an ad: PlayingHandle.Ads.cpp ----

    static int CoinsForAd();
    void OnCoinButtonClick(bool isButtonClick);
    void OnRewardedAd500CoinsButton();
    void OnRewardedAdWatchButton();
    void AddExtraCards();
    void OnRewardedCoinButton();
    void OnRewardedAdNotAvailable();

    // ---- Analytics: PlayingHandle.Analytics.cpp ----

    void LogLevelStartEvent();
    void LogLevelPrepEvent();
    void LogLevelObstacle(const std::string& obstacleName, const std::string& cardCode, std::optional<std::string> extraInfo = {},
                          int value = -1);
    void LogSpecialSpawn(int extraCardCount);
    void LogGiveUpEvent();
    void LogLevelWinEvent();
    void LogLevelLostEvent();
    void LogDaviLevelLoseEvent();
    void LogLevelBuyEconomy(int levelCost);
    void LogButtonClickEvent(const SceneObject& buttonObject, const std::string& ButtonName);
    void LogGameStatusEvent();
    void LogThreeCardsAdButtonClickEvent();
    void LogThreeCardsRewardGrantedEvent();
    void LogLevelCompleteExtraRewardClicked();
    void LogGameOverUIViewed();

private:
    void OnCreate() override;
    void OnDestroy() override;

    void Abandon(const Action& action, bool isConfirmed);
    void Lose();
    void ShowGameOver(Action opened = nullptr);
    Task<> TryAgain();
    void BuyCoinsToTryAgain();
    void ComeBackFromStore();
    Task<> CloseBoosterInfo();

    void SkipDogPuzzle(bool wasShown);
    Task<> KeepJumping();

    Task<> WatchForWinCoins();
    Task<> OpenRewardAd();
    Task<> OfferExtraCardsAgain();
    void GrantExtraCards();
    Task<> OpenRewardedCoins();
    void GrantCoins();
    Task<> ShowGameOverAgain();

    bool _levelAbandonTriggered = false, isRetryCounted_ = false;
    Running jumpingCards_;
};
