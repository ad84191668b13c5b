#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Text;
class W2EAdCappingBadge;
class WildRushBanner;

// A lost level: the popup with all ways to go on. Another try, with boosters and perhaps coins for an ad, or home. How the popup
// itself comes in is up to GameOverUI.
class LostLevel : public Component {
public:
    using Action = std::function<void()>;

    static inline Ref<LostLevel> Instance;
    static inline Event<> OnLevelOverOpen;  // the popup is filled: boosters for the next try are offered

    // ---- The popup ----

    Ref<SceneObject> GameOver = Maybe("GameOver");
    Ref<Text> LevelText = Maybe("LevelText");
    Ref<Text> LevelRequireCoinText = Maybe("LevelRequireCoinText");
    Ref<Text> LevelFailTryAgainText = Maybe("LevelFailPlayButton/Label");
    Ref<Text> LevelFailSelectBoosterText = Maybe("LevelFailSelectBoosterText");
    Ref<WildRushBanner> WildRushTryAgainPopupObject = Maybe("WildRushTryAgainPopupObject");

    void OnGameOver();
    void OnRestartButtonClick(bool IsClose);
    // A new player who runs short of coins leaves a lost level at once, for a gift on the home screen.
    static bool IsMysteryRewardDue();

    // ---- What the boosters do ----

    Ref<SceneObject> BoosterInfo = Maybe("BoosterInfo");
    void OnBoosterInfoClick();
    void CloseBoosterInfoClick();

    // ---- Coins for an ad: LostLevel.Ad.cpp ----

    Ref<SceneObject> WTEGameOverAdButton = Maybe("WTEGameOverAdButton");
    Ref<W2EAdCappingBadge> WTEGameOverCoinLabel = Maybe("WTEGameOverAdButton");
    void OpenWatch();
    void CloseWatch();
    void OnRewardedCoinButton();
    void OnRewardedAdNotAvailable();

private:
    void OnCreate() override { Instance = this; }

    void FillGameOver();
    void ShowGameOver(Action opened = nullptr);
    void ShowGameOverAgain();
    Task<> TryAgain();
    void BuyCoinsToTryAgain();
    void ComeBackFromStore();
    Task<> CloseBoosterInfo();

    Task<> OpenRewardedCoins();
    void GrantCoins();
    Task<> ComeBackWithCoins();
};
