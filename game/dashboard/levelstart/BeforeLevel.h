#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Text;
class W2EAdCappingBadge;
class WildRushPanel;

// The popup before a level: the win streak, the boosters to take along, perhaps coins for an ad, and the play button.
class BeforeLevel : public Component {
public:
    static inline Ref<BeforeLevel> Instance;

    Ref<SceneObject> LevelStart = InScene("LevelStart"), LevelStartPlayButton = InScene("LevelStart/PlayBtn");
    Ref<Text> LevelCountPopupText = InScene("LevelCountPopupText");
    Ref<WildRushPanel> WildRush = InScene("LevelStart/WildRush");
    void SetLevelData();
    void OpenLevelStart(std::function<void()> opened);
    void OnPreLevelPopupClick();

    // ---- The play button: BeforeLevel.Play.cpp ----

    void OnPlayButtonClick();
    void ShowVezavOrerezNoInternetPopup();
    void PlayButtonSound();
    static void StartNewSession();

    // ---- What the boosters do: BeforeLevel.BoosterInfo.cpp ----

    Ref<SceneObject> BoosterInfo = InScene("BoosterInfo");
    void OnBoosterInfoClick();
    void OnDaviBoosterInfoClick();
    void CloseBoosterInfoClick();

    // ---- Coins for an ad: BeforeLevel.Ad.cpp. The dog's popup borrows the button. ----

    Ref<SceneObject> DaviLevelStart = Maybe("DaviLevelStart");
    Ref<W2EAdCappingBadge> RewardKeychain = InScene("LevelStart/RewardKeychain");
    void OpenWatch();
    void CloseWatch();
    void OnRewardedCoinButton();
    void OpenNoAdPopup();

private:
    void OnCreate() override { Instance = this; }

    void ShowBoosterInfo();
    void ShowChoice(bool isShown);
    Task<> CloseBoosterInfoPopupAnimation();

    void OfferCoinsForAd();
    Task<> OpenAddOnRewardedCoinButton();
    Task<> OpenRewardedCoinPopup();
    void ReturnToTheButtonsPopup();

    bool isBoosterInfoClicked = false;
    Ref<Text> LevelPlayText = InScene("LevelStart/PlayBtn/Label");
    Ref<Text> LevelRequireCoinText = InScene("LevelStart/LevelRequireCoinText");
    Ref<Text> LevelSelectBoosterText = InScene("LevelSelectBoosterText");
    Ref<SceneObject> BoostersAwait = InScene("BoostersAwait");  // in its place while all are locked
    Ref<Text> LevelAvailablePlusFiveText = InScene("LevelAvailablePlusFiveText");
    Ref<SceneObject> BalloonBasketPrelevelPopupObject = InScene("BalloonBasketPrelevelPopupObject");
    Refs<SceneObject> BalloonPrelevelPopupObjects = InScene("BalloonPrelevelPopupObjects/*");
};
