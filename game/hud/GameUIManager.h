#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/hud/LevelWinIntertitialAdType.h"
#include "game/hud/StreakEvent.h"

class Animator;
class Button;
class Canvas;
class Card;
class FadeGroup;
class Image;
class Particles;

// The level screen.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    Ref<Image> Overlays = Maybe("Overlays");  // dims the screen behind a popup
    Ref<SceneObject> StoreInitFailPopup;      // while it is loaded
    Ref<SceneObject> LeftBorder = Maybe("LeftBorder");
    Ref<Button> End_Game_Btn = Maybe("End_Game_Btn");
    Ref<Canvas> WalletCanvas = Maybe("WalletCanvas");
    Ref<Particles> WalletBlastPS = Maybe("WalletBlastPS");
    Ref<Particles> WalletSoftCircle1PS = Maybe("WalletSoftCircle1PS"), WalletSoftCircle2PS = Maybe("WalletSoftCircle2PS");
    Ref<SceneObject> BalloonBasketCenterObject = Maybe("BalloonBasketCenterObject");
    Ref<SceneObject> BalloonBasketHUDIcon = Maybe("BalloonBasketHUDIcon");
    Ref<SceneObject> BalloonBasketUI = Maybe("BalloonBasketUI");

    bool IsPlusFiveCardsAdding = false;
    bool isOnLevelCompleteCalled = false;
    bool isUserLost = false;

    // ---- The start: the talon slides in, and the cards are dealt ----
    Task<> GameStartAnim();
    Task<> StartTrainLevelAnimation() {
        NotBuiltYet();
        co_return;
    }
    void Set_Remaing_Cards_In_Deck(int /*count*/) { NotBuiltYet(); }
    void LogUIViewedEventForTrainTrackSegment() { NotBuiltYet(); }

    // ---- Train levels ----
    void FadeLayer(bool /*isOut*/) { NotBuiltYet(); }
    void ShowTrackAlignmentAnimation() { NotBuiltYet(); }
    Task<> ShowTrainToNextStationAnimation() {
        NotBuiltYet();
        co_return;
    }
    Task<> ShowTrainToLastStationAnimation() {
        NotBuiltYet();
        co_return;
    }
    Task<> ShowTrainStationIndicatorProgress() {
        NotBuiltYet();
        co_return;
    }

    // ---- Wide levels ----
    Ref<SceneObject> RightBorder = Maybe("RightBorder");
    static inline float Clamp_x = 0, DoubleValueClamp_x = 0;
    void SetScrollableClamp() { NotBuiltYet(); }
    void StartArrowsAnimation() { NotBuiltYet(); }

    // ---- The streak meter ----
    int oldStreakValue = 0;
    Ref<Animator> StreakAnimator = Maybe("StreakAnimator");
    Ref<FadeGroup> Streaks = Maybe("Streaks"), GameUI_Footer = Maybe("GameUI_Footer");
    List<std::string> StreakCards;  // the codes of the cards of the run
    Refs<Image> StreakDots = Maybe("StreakDots/*"), StreakDotCardAnimImage = Maybe("StreakDotCardAnimImage/*");
    void AddToStreakIconIndex(int /*icon*/) { NotBuiltYet(); }
    void AddToStreakCards(Ref<Card> /*card*/) { NotBuiltYet(); }
    void ClearStreakCard() { StreakCards.clear(); }
    void Update_Streak(StreakEvent /*event*/) { NotBuiltYet(); }
    void ShowStreakTextCallout(Vector3 /*position*/, int /*streak*/) { NotBuiltYet(); }
    // The coins of a played card fly to the wallet; then it is told how many came, and whether the wallet shall show it.
    void Card_Match_Coin(Vector3 /*position*/, int /*value*/, std::function<void(int, bool)> /*done*/) { NotBuiltYet(); }

    // ---- The end of the level ----
    Ref<SceneObject> PlayOnCanvas = Maybe("PlayOnCanvas"), WantToContinueCanvas = Maybe("WantToContinueCanvas");
    bool IsDogAffectionShown = false;
    // The way out of every level: to another scene, with an ad if it is time for one.
    void HandleSceneChange(bool isUserWon, const std::string& screenName, LevelWinIntertitialAdType levelWinIntertitialAdType,
                           bool shouldShowRetryPopup);
    void OnTapToContinueClick(bool levelsuccess);
    void ShowPlayOnPopup(const std::string& /*previousScreen*/) { NotBuiltYet(); }
    void OnSkipWinAnimation() { NotBuiltYet(); }
    void AddRewardCoinsFromAd(int /*coins*/) { NotBuiltYet(); }
    void Show_End_Game_UI() { NotBuiltYet(); }
    void Hide_End_Game_UI() { NotBuiltYet(); }
    void UpdateGameState() { NotBuiltYet(); }
    void SaveLevelData() { NotBuiltYet(); }
    void On_Game_Win() { NotBuiltYet(); }
    bool OnlyWildCardsOnTable() const { return NotBuiltYet(); }
    Task<> AutoPlayWildCards() {
        NotBuiltYet();
        co_return;
    }

    Running coinUpdate;  // the coin label runs up to the wallet's amount

    Task<> CoinTextAnim(bool /*textScale*/) {
        NotBuiltYet();
        co_return;
    }

private:
    void OnCreate() override { Instance = this; }
};
