#pragma once

#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Canvas;
class FadeGroup;
class Particles;
class Text;
class W2EAdCappingBadge;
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
    void MoveCoinsBesidePause(bool isPauseShown);  // else they stand in its place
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

    void ShowLives();
    Task<> InitializeNoAdsToggle();

    int scoreListener_ = 0;
    Tween ScoreTween, StarTween;
};
