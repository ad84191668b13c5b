#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Animator;
class Button;
class Canvas;
class EventTeasers;
class Image;
class Payment;
class Text;
class TextField;
struct StorePack;

// The home screen as the player sees it: Scenes/Dashboard. Each section has a .cpp of its own, which names the operations that
// its templates call: COMPONENT(DashboardUI, OnThis, OnThat);
class DashboardUI : public Component {
public:
    static inline Ref<DashboardUI> Instance;

    // ---- The screen and its start: DashboardUI.cpp ----

    bool AreDashboardEventsLoaded = false;             // their icons are set up, or they can't be had
    Ref<Image> Overlays = InScene("Overlays");         // dims the screen behind a popup
    Ref<SceneObject> SplashScreen = InScene("Cover");  // hides the screen while its castle can't be had

    void SetFOVForDeviceType();
    static int CurrentArea();  // the one that is shown
    void LogClick(const char* button) const;

    // ---- Header and footer: DashboardUI.Bars.cpp ----

    Ref<SceneObject> Headers = InScene("Headers"), Footers = InScene("Footers");
    // With `HasCoins` false the coin counter stays while the rest fades.
    void FadeIn(bool HasCoins);
    void FadeOut(bool HasCoins);

    Ref<SceneObject> Coins = InScene("Coins"), CoinPurchaseIcon = InScene("CoinButton/Plus"), Stars = InScene("Stars");
    Ref<Canvas> CoinCanvas = InScene("Coins");
    Ref<Button> CoinButton = InScene("CoinButton");
    Ref<Text> CoinText = InScene("CoinButton/Value"), StarText = InScene("Stars/Value");
    int TotalCoins = 0, TotalStars = 0, TotalTrophies = 0;  // what the counters show
    void ScoreUpdated(int CoinCount, int StarCount, int TroffeCount, float coinDuration);

    Ref<SceneObject> LevelButtonObject = InScene("LevelBtn");
    Ref<Text> LevelCountText = InScene("LevelCountText");
    static std::string GetLevelHeaderText();  // "Level 12", or the league's round
    void RefreshLevelHeaderUI();
    void UpdateLevelButtonTextUI();
    void UpdateCurrentLevel();  // to the one that a developer has typed

    // ---- The events' icons and teasers: teasers/DashboardUI.Events.cpp ----

    Ref<EventTeasers> Teasers = InScene("Hud");
    // A look at the events to come; then the action runs.
    Task<> SetEventForeshadow(std::function<void()> action);

    // ---- Rewards: where they start and land, and their flights ----

    // What a won level pays, in the middle of the dimmed screen
    Ref<Canvas> OverlayHUD = InScene("OverlayHUD");
    Ref<SceneObject> LevelWalletStarPopup = InScene("LevelWalletStarPopup"), LevelStar = InScene("LevelStar");
    Ref<SceneObject> Wallet = InScene("LevelWalletStarPopup/Wallet");
    Ref<Animator> WalletAnimator = InScene("LevelWalletStarPopup/WalletAnimator");

    Ref<SceneObject> CoinsTargets = InScene("CoinButton/Icon"), LevelTargets = InScene("LevelBtn");
    Ref<SceneObject> StarParent = InScene("Stars/Icon");

    // ---- The store ----

    Ref<SceneObject> StoreInitFailPopup = InScene("StoreInitFailPopup");
    void OnCoinInStore(int SortOrder);  // the coin counter stays in sight above it: rewards/DashboardUI.Store.cpp
    void CloseCoinInStore(int SortOrder);
    void AddRewardsToSuccessView(Shared<StorePack> storePack);
    void ShowRewardsView(Payment paid);
    bool ShouldShowAutoLivesReward = false;  // the purchase was for lives: they are refilled once its envelopes are open

    // ---- Private to the first five sections ----

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void ShowPendingLevelReward();
    static void ResetStaleEvents();
    void FetchEvents();
    void OnEventsLoaded(bool success);
    void ShowTotals();

    Ref<SceneObject> LevelNumberTextUI = InScene("LevelNumberTextUI"), LevelComingSoonTextUI = InScene("LevelComingSoonTextUI");
    Ref<TextField> LoadingLevelText = InScene("LoadingLevelText");
};
