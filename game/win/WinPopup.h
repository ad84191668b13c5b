#pragma once

#include <memory>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Animator;
class Text;
class W2EAdCappingBadge;
class Wallet;

// The reward of a won level: the level's wallet flies in, its coins are counted up, more may come for an ad, and then the player
// goes on.
class WinPopup : public Component {
public:
    static inline Ref<WinPopup> Instance;

    Ref<SceneObject> Win = InScene("Win");
    void OnGameWin();  // opens it, once

    // ---- The wallet ----

    Ref<::Wallet> WinPopupWallet = InScene("WinPopupWallet");
    void ReceiveWallet();          // flies in, and is counted up
    void BounceWalletAnimation();  // has landed
    void ShowFinalReward();        // at once, for a player in a hurry
    bool isRewardFinal = false;    // since then: what still counts it up, stops

    // ---- More coins for an ad ----

    void OnRewardedAd500CoinsButton();

    // ---- On to the next level ----

    void ShowNextButton();
    void OnTapToContinueClick(bool levelsuccess);  // a lost level is left in the same way

private:
    void OnCreate() override { Instance = this; }

    void Open();
    void FlyWallet();
    Task<> OnWalletAnimComplete();
    Task<> CountUp();
    Tween CountInPopup(std::shared_ptr<int> coins, int target, double seconds, double delay);
    void OfferCoinsForAd();  // if there is one
    void EnableLevelWinAdButton(const std::string& rewardText);
    void DisableLevelWinAdButtons();
    Task<> WatchForWinCoins();
    void AddRewardCoinsFromAd(int coins);
    void FinishCoinsFromAd(int coins);
    void ShowNoAdsRetryToastForLevelWin();
    Task<> TapToContinueAnim();

    Ref<Animator> WinPopupAnimator = InScene("Win");
    Ref<Text> LevelWinPopupHeaderText = InScene("LevelWinPopupHeaderText");
    Ref<SceneObject> WalletTarget = InScene("WalletTarget");
    Ref<SceneObject> Coins500 = InScene("Coins500"), NextBtn = InScene("NextBtn");
    Ref<Text> LevelWinAdCoinsText = InScene("LevelWinAdCoinsText");

    bool isOnGameWinCalled = false;
    Tween counting_;
    Running leaving_;
};
