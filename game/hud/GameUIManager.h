#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/hud/GameWinType.h"
#include "game/hud/LevelWinIntertitialAdType.h"
#include "game/match/Unrest.h"

class Animator;
class Button;
class Canvas;
class Card;
class FadeGroup;
class GameManager;
class Image;
class Particles;
class Text;
class Wallet;
enum class PlayOnState;

// The level screen: lets the table come in, offers the ways out, and celebrates a won level up to the popup with its reward.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    // ---- The start ----

    // The level scene calls it once, before the layout is laid out.
    void LevelStart();
    // The talon slides in, and the cards are dealt.
    Task<> GameStartAnim();

    Ref<Canvas> Game_UI_Canvas = Maybe("Game_UI");  // all that is hidden when the level is won
    Ref<FadeGroup> Game_UI_Canvas_Group = Maybe("Game_UI");
    Ref<SceneObject> GameUI_Header = Maybe("GameUI_Header");
    Ref<FadeGroup> GameUI_Footer = Maybe("GameUI_Footer");
    Ref<Image> Overlays = Maybe("Overlays");  // dims the table behind the celebration

    // ---- Pause, give up, quit and try again: GameUIManager.Menu.cpp ----

    Ref<SceneObject> GameMenu_Btn = Maybe("PauseBtn");
    Ref<Button> End_Game_Btn = Maybe("End_Game_Btn");
    Ref<SceneObject> pauseKeepPlayingBtn = Maybe("pauseKeepPlayingBtn"), pauseGiveUpBtn = Maybe("pauseGiveUpBtn");
    Ref<SceneObject> GiveUpUI = Maybe("GiveUpUI");
    Ref<SceneObject> MonthlyPassVIPPassPopup = Maybe("MonthlyPassVIPPassPopup");

    void ShowGameMenu();
    void CloseGameMenuClick();
    void OnPauseKeepPlayingClicked();
    void giveUpGameMenuClick();
    void OnGiveUp();
    void EndGame();
    void QuitBtn();
    void Retry_Btn();
    void GameoverCloseBtn();
    void Back_Btn();
    void ShowMonthlyPassVIPPassPopup();
    void CloseMonthlyPassVIPPassPopup();
    // Counts a booster's endless time down on its display. False when there is none.
    bool setBoosterTimer(const std::string& timerKey, const std::string& selectionKey, Ref<SceneObject> display, Ref<Text> text,
                         const std::string& infiniteKey, Ref<Image> background);

    // ---- Out of moves: GameUIManager.OutOfMoves.cpp ----

    Ref<SceneObject> OutOfCardsObject = Maybe("OutOfCardsObject");
    std::string currentRunningAnimation;
    Ref<Animator> currentRunningAnimator;
    bool ShouldShowOutOfMovesBanner = true;

    void Show_End_Game_UI();
    void Hide_End_Game_UI();
    bool IsAnyGamePlayAnimationRunning() const;
    bool IsAnyKiteBlockerAnimationRunning() const;

    // ---- The offer to play on: attempt/GameUIManager.Offer.cpp ----

    Ref<SceneObject> PlayOnCanvas = Maybe("PlayOnCanvas"), WantToContinueCanvas = Maybe("WantToContinueCanvas");
    Ref<SceneObject> OverlaysforDaviRetry = Maybe("OverlaysforDaviRetry");
    std::function<void()> onCancelWantToContinueCallback;  // lets the bomb go off

    static bool ShouldEnableWatchAdButton();
    static PlayOnState DeterminePlayOnState(bool IsWatchAdButtonShown);
    void ShowPlayOnPopup(const std::string& previousScreen);
    void ShowWantToContinuePopup(bool isBombReviveConfirmer, std::function<void()> onCancel);
    void OnWantToContinuePlayOnButtonClicked();
    void WantToContinueWatchAdForPlusCards();
    void OnWantToContinueCloseButtonClick();
    void OnLevelCloseClick(bool shouldPlayButtonSound);
    static bool IsDaviDailyPuzzleTimeUp();
    static void LogAdLoadingIndicatorShown(const std::string& screen);
    static void LogAdNotAvailableEvent(const std::string& screen);
    // The buttons of the short popup
    void OnPlayOnButtonClicked();
    void WatchAdForPlusCards();
    void OnPlayOnPopupDismiss();

    // ---- The level is won: GameUIManager.Won.cpp ----

    bool isOnLevelCompleteCalled = false;  // the win is in the player's record
    int lastWonLevelDifficultyRewardMultiplier = 1;

    // The table is empty: works out the reward, for the home screen to give, and records the win. Counts once.
    void UpdateGameState();
    void OnLevelComplete();
    bool IsLevelComplete() const { return isOnLevelCompleteCalled; }
    int GetTalonCoins() const;
    static int GetVezavOrerezShieldCountForWin(int round, int level);
    void CommitTrainRaceLevelWin();
    void LogLeaderboardFailedToStartEvent();
    bool OnlyWildCardsOnTable() const;
    Task<> AutoPlayWildCards();

    // ---- The celebration: GameUIManager.Celebration.cpp. The player can skip it at any moment. ----

    bool isOnGameWinCalled = false;  // the win popup is there
    Ref<SceneObject> TrumpetAnim = Maybe("TrumpetAnim");
    // One title for each GameWinType
    Ref<SceneObject> VozudWinAnim = Maybe("VozudWinAnim"), SuperWinAnim = Maybe("SuperWinAnim");
    Ref<SceneObject> ThrillingWinAnim = Maybe("ThrillingWinAnim"), FlawlessWinAnim = Maybe("FlawlessWinAnim");
    Ref<SceneObject> JackpotWinAnim = Maybe("JackpotWinAnim");
    Ref<Canvas> WalletCanvas = Maybe("Wallet");
    Ref<Particles> WalletBlastPS = Maybe("WalletBlastPS");
    Ref<Particles> WalletSoftCircle1PS = Maybe("WalletSoftCircle1PS"), WalletSoftCircle2PS = Maybe("WalletSoftCircle2PS");
    Ref<::Wallet> Wallet = Maybe("Wallet");

    void DimTable();  // as soon as the last card has landed
    void On_Game_Win();
    GameWinType GetWinType() const { return _gameWinType; }
    void ShowLevelWinText();
    struct WonLevel {
        std::string level, attempts;
    };
    static WonLevel GetWonLevel();  // for analytics
    void LogTalonRewardEconomy(int coinsEarned, int walletValue);
    void LogLevelRewardEconomy(int coinsEarned, int walletValue);
    Task<> GameWinAnim();
    bool IsDogAffectionShown = false;

    // ---- The win popup: GameUIManager.WinPopup.cpp. The level's difficulty may choose another one. ----

    Ref<Animator> WinPopupAnimator = Maybe("Win");
    Ref<::Wallet> WinPopupWallet = Maybe("WinPopupWallet");
    Ref<SceneObject> WalletTarget = Maybe("WalletTarget");
    void SetWinPopupAnimator(Ref<Animator> animator) { WinPopupAnimator = animator; }
    void SetWinPopupWallet(Ref<::Wallet> wallet) { WinPopupWallet = wallet; }
    void SetWalletTarget(Ref<SceneObject> target) { WalletTarget = target; }
    Ref<SceneObject> NextBtn = Maybe("NextBtn");

    void OnSkipWinAnimation();
    void AddRewardCoinsFromAd(int coins);
    int GetWalletCoins() const;
    void OnTapToContinueClick(bool levelsuccess);
    void DisableLevelWinUI();

    // ---- The way out of every level: GameUIManager.Leave.cpp ----

    bool isUserLost = false;
    bool IsUserWon = false;
    bool isHandleSceneChangeProcessing = false;
    // To another scene, with an ad if it is time for one.
    void HandleSceneChange(bool isUserWon, const std::string& screenName, LevelWinIntertitialAdType levelWinIntertitialAdType,
                           bool shouldShowRetryPopup);
    void ShowLevelCompleteIntertialAd(LevelWinIntertitialAdType type, bool isUserWon);
    void ShowInterstitialAndLoadScene(LevelWinIntertitialAdType type, bool isUserWon, const std::string& destination);

    Ref<SceneObject> StoreInitFailPopup;  // while it is loaded

private:
    void OnCreate() override;
    void OnDestroy() override;

    void FitToDevice();
    void ChooseBackground();
    void CountLevelStart();

    Task<> GiveUpAnim();
    Task<> QuitAnim();
    Task<> RetryBtnAnim();
    Task<> GameoverCloseBtnAnim();
    Task<> boosterTimeCounter(DateTime end, std::string selectionKey, Ref<SceneObject> display, Ref<Text> text,
                              std::string infiniteKey);

    Task<> CheckForTalonAndMapCards();
    Task<> CheckAnimationCompletion(bool shouldComplete);
    void OnAnimationComplete();

    void RecordWin();
    void AdvanceLevel();
    void CountWildRushStreak();
    void TakeChallengeTrophies();

    void OfferToSkip();
    Task<> DeckCardRewardAnim();
    void PayTalonCard(Ref<Card> card, int value);
    Task<> GameComplete();
    Task<> Celebrate();
    void FlyWallet();
    void BounceWalletAnimation();
    void ShowLevelWinTextAnimation();
    GameWinType ChooseWinType() const;
    void ShowWinTitle(bool isAnimated);

    Task<> OnWalletAnimComplete();
    Task<> CountUp();
    void ShakeTitle();
    Tween CountInPopup(std::shared_ptr<int> coins, int target, double seconds, double delay);
    void ShowNextButton();
    void FinishCoinsFromAd(int coins);
    void OnUpdateCoinWalletAnimComplete();
    Task<> SkipWinAnimation();
    void ShowFinalPopup();
    Task<> TapToContinueAnim();
    void LogTapToSkipClickEvent();
    void LogNextGameButtonClickEvent();
    void LogLevelCompleteExtraRewardGranted();
    void LogLevelWinAdRewardEconomy(int coins);

    Task<> LeaveLevel(std::string screenName, LevelWinIntertitialAdType type, bool shouldShowRetryPopup);
    Task<> ShowCastle(std::string screenName, LevelWinIntertitialAdType type, bool shouldShowRetryPopup);
    void GoToNextLevel(LevelWinIntertitialAdType type);

    Running checkingMoves_;
    GameWinType _gameWinType = GameWinType::VOZUD;
    Running payingTalon_;
    Tween counting_;  // in the win popup
    Running leaving_;
};
