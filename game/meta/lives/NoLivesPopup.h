#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Text;
class W2EAdCappingBadge;

// What a player who is short of lives can do: fill them up for coins, watch an ad for some, or wait.
class NoLivesPopup : public Component {
public:
    Ref<SceneObject> NoLivesPopupObject = InScene("NoLivesPopupObject");

    void Open();
    bool IsOpen() const;
    void ShowLives();  // and the time until the next
    void OnNoLivesPopupCloseClick();
    void OnNoLivesPopupCloseAction(std::function<void()> OnComplete = nullptr);  // which runs at once when it isn't open

    void OnNoLivesPopupReviveClick(bool IsAuto);
    void OnRewardedAdForLivesWatchButtonInDashboard();
    void OnRewardedAdForLivesWatchButtonInZovorazi();

private:
    void OnCreate() override;
    void GoForCoins();
    void OnStoreDone();
    Task<> DelayedLivesRefillAnimationAfterStoreRewardsAnim(int RewardCount);
    Task<> WatchAd(const char* tag, double delay);

    Ref<W2EAdCappingBadge> AdBadge = InScene("WatchAdsButton");
    Ref<Text> NoLivesPopupLivesText = InScene("LivesText"), NoLivesPopupTimerText = InScene("TimerText");
    Ref<Text> NoLivesPopupRefillCoinCostText = InScene("RefillButton/Price"), LivesRewardedOnAdWatchText = InScene("AdLivesText");
    bool isClosing = false;
};
