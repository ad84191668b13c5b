#pragma once

#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Canvas;
class FadeGroup;
class JumpingCard;
class Particles;
class Text;
class W2EAdCappingBadge;
class W2EContinuationHandler;
class Wallet;
class WildRushBanner;

// The counters and buttons around the table, and the popups of a level.
class PlayingUI : public Component {
public:
    static inline Ref<PlayingUI> Instance;

    void LevelStart();  // the level scene calls it

    Ref<SceneObject> Headers = Maybe("GameUI_Header"), Footers = Maybe("GameUI_Footer");

    // ---- Coins and stars. The counter runs to each new value, and comes in front of popups where coins matter. ----

    Ref<SceneObject> Coins = Maybe("Coins");
    Ref<Text> CoinText = Maybe("Coins/Value"), StarText = Maybe("StarText");
    Ref<Button> CoinButton = Maybe("Coins");  // answers taps only while the counter stands at its own place
    Ref<Canvas> CoinCanvas = Maybe("Coins");
    Ref<SceneObject> CoinPurchaseIcon = Maybe("Coins/Plus");
    int TotalCoins = 0, TotalStars = 0;  // as shown

    void ScoreUpdated(int CoinCount, int StarCount, int TrophiCount);
    void OnCoinInStore(bool ShouldShowLivesHUD);
    void CloseCoinInStore();
    void SetCoinToDefault();
    void SetCoinToOverride();  // under a tutorial's tip

    // Rewards fly here
    Ref<SceneObject> CoinsTargets = Maybe("Coins/Icon"), LevelTargets = Maybe("LevelTargets"),
                     SliderParent = Maybe("SliderParent");
    Ref<SceneObject> TreasureBoxParent = Maybe("TreasureBoxParent");
    Ref<Particles> CoinsParticle = Maybe("CoinsParticle"), LevelParticle = Maybe("LevelParticle");
    Ref<Particles> WalletParticle = Maybe("WalletBlastPS");
    Task<> AnimateCoinRewardsToHUD(Ref<SceneObject> CoinRewardItem, std::function<void()> onComplete);

    Ref<::Wallet> Wallet = Maybe("Wallet");
    Ref<Animator> WalletAnimator = Maybe("WalletAnimator");

    // ---- Pausing and leaving ----

    Ref<SceneObject> PauseBtn = Maybe("PauseBtn");
    Ref<FadeGroup> pauseBtnCanvashGroup = Maybe("PauseBtn");
    Ref<SceneObject> PauseGame = Maybe("PauseGame"), SpecialPauseGame = Maybe("SpecialPauseGame");
    Ref<Text> PausePopupInfoText = Maybe("PausePopupInfoText");
    Ref<SceneObject> HapticsOption = Maybe("HapticsOption"), DaviHapticsOption = Maybe("DaviHapticsOption");
    void SetupPauseMenu();
    void OnLeaveButton();  // opens the pause popup, or closes it
    void OpenPauseMenu(std::function<void()> opened = nullptr);
    void CloseMenus();                   // the level goes on without the player, to its win or to a blast
    void ShowPauseButton(bool isShown);  // while it is gone, the coin counter stands in its place

    Ref<SceneObject> LeaveGame = Maybe("LeaveGame");
    Ref<Button> GaveUp = Maybe("GaveUp");
    Ref<Text> LevelLeavePopupInfoText = Maybe("LevelLeavePopupInfoText");
    Ref<Text> LevelLeavePopupBottomText = Maybe("LevelLeavePopupBottomText");

    // ---- The level is won ----

    Ref<SceneObject> Win = Maybe("Win");
    Ref<Canvas> WinPopupCanvas = Maybe("Win");
    Ref<Text> LevelWinPopupHeaderText = Maybe("LevelWinPopupHeaderText");
    Ref<SceneObject> Coins500 = Maybe("Coins500");  // coins for an ad
    Ref<Text> LevelWinAdCoinsText = Maybe("LevelWinAdCoinsText");
    Ref<W2EContinuationHandler> WinContinuationHandler;
    Ref<SceneObject> TapToSkip = Maybe("TapToSkip");
    Ref<Text> TapToSkipText = Maybe("TapToSkipText");
    Ref<SceneObject> LevelWinCompletedFireWork = Maybe("LevelWinCompletedFireWork");
    Ref<SceneObject> LevelWinCompletedTextAnimation = Maybe("LevelWinCompletedTextAnimation");
    Ref<SceneObject> LevelWinCompletedKingAnimation = Maybe("LevelWinCompletedKingAnimation");
    Ref<Animator> LevelWinCompletedKingAnimator = Maybe("LevelWinCompletedKingAnimation");
    Ref<JumpingCard> JumpingCards = Maybe("JumpingCards");
    Ref<SceneObject> JumpingCardTarget = Maybe("JumpingCardTarget");
    void ShowNoAdsRetryToastForLevelWin();

    // ---- The level is lost ----

    Ref<SceneObject> GameOver = Maybe("GameOver");
    Ref<Text> LevelText = Maybe("LevelText");
    Ref<Text> LevelRequireCoinText = Maybe("LevelRequireCoinText");
    Ref<Text> LevelFailTryAgainText = Maybe("LevelFailPlayButton/Label");
    Ref<Text> LevelFailSelectBoosterText = Maybe("LevelFailSelectBoosterText");
    Ref<SceneObject> WTEGameOverAdButton = Maybe("WTEGameOverAdButton");  // coins for an ad
    Ref<W2EAdCappingBadge> WTEGameOverCoinLabel = Maybe("WTEGameOverAdButton");
    Ref<SceneObject> BoosterInfo = Maybe("BoosterInfo");
    void OpenWatch();
    void CloseWatch();
    Ref<WildRushBanner> WildRushTryAgainPopupObject = Maybe("WildRushTryAgainPopupObject");
    void WildRushTryAgainPopupDisplay();

    // ---- Something went wrong; the two actions are for the popup's buttons ----

    Ref<SceneObject> NoInternet = Maybe("NoInternet");
    Ref<Button> TryAgainButton = Maybe("TryAgainButton");
    Ref<Text> ExceptionHeaderText = Maybe("ExceptionHeaderText"), ExceptionInfoText = Maybe("ExceptionInfoText");
    void ExceptionRaise(std::function<void()> action, std::function<void()> closeaction, const std::string& HeaderText,
                        const std::string& InfoText);

    Ref<SceneObject> NoAdsToggleObject = Maybe("NoAdsToggleObject");

    // Levels won in a row give cards for this one: specials/pouch/
    Task<> WildRushPouchRewardAnim();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void ClosePauseMenu();
    void ShowLives();
    Task<> InitializeNoAdsToggle();

    int scoreListener_ = 0;
    Tween ScoreTween, StarTween;
};
