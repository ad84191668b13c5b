#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Button;
class Canvas;
class EventTeasers;
class Image;
class Text;
class TextField;
class Wallet;

// The home screen as the player sees it, Scenes/Dashboard: its bars with the counters and the level button, and the events'
// icons. What else stands there is up to the components in the features' folders.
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
    Ref<SceneObject> StoreInitFailPopup = InScene("StoreInitFailPopup");

    // ---- Header and footer: DashboardUI.Bars.cpp ----

    Ref<SceneObject> Headers = InScene("Headers"), Footers = InScene("Footers");
    // With `HasCoins` false the coin counter stays while the rest fades.
    void FadeIn(bool HasCoins);
    void FadeOut(bool HasCoins);

    Ref<SceneObject> Coins = InScene("Coins"), CoinPurchaseIcon = InScene("CoinButton/Plus");
    Ref<SceneObject> Stars = InScene("Stars"), StarParent = InScene("Stars/Icon");
    Ref<Canvas> CoinCanvas = InScene("Coins");
    Ref<Button> CoinButton = InScene("CoinButton");
    Ref<Text> CoinText = InScene("CoinButton/Value"), StarText = InScene("Stars/Value");
    int TotalCoins = 0, TotalStars = 0, TotalTrophies = 0;  // what the counters show
    void ScoreUpdated(int CoinCount, int StarCount, int TroffeCount, float coinDuration);
    void OnCoinInStore(int SortOrder);  // the coin counter stays in sight above it
    void CloseCoinInStore(int SortOrder);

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

    // ---- What a won level pays, in the middle of the dimmed screen ----

    Ref<Canvas> OverlayHUD = InScene("OverlayHUD");
    Ref<SceneObject> LevelWalletStarPopup = InScene("LevelWalletStarPopup");
    Ref<::Wallet> Wallet = InScene("LevelWalletStarPopup/Wallet");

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
