#pragma once

#include <functional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/hud/StreakEvent.h"
#include "game/match/Unrest.h"

class Animator;
class BalloonBasketGameLevelUI;
class Button;
class Canvas;
class Card;
class CardMatchCoin;
class FadeGroup;
class GameManager;
class Image;
class ProgressBar;
class Text;
class TextCallout;
class TrainStationNumberIndicator;

// The level screen: lets the table come in, shows streaks and coins while the player plays, and offers the ways out.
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

    // ---- The talon's tray, and buttons: GameUIManager.Deck.cpp ----

    Ref<SceneObject> DeckDisplay = Maybe("DeckDisplay");
    Ref<Image> TalonBG = Maybe("TalonBG");
    Unrest::Phase IsPlusFiveCardsAdding{"IsPlusFiveCardsAdding", Unrest::Release};  // the talon gets more cards
    static bool AreExtraCardsComing();                                              // those, or a streak reward
    void Set_Remaing_Cards_In_Deck(int count) { DeckResize(count); }
    void DeckResize(int count);
    void UpdateTextsOnPurcahseSuccessful();

    // ---- Small movements for anything on the screen: GameUIManager.Moves.cpp ----

    void Click_Anim(Ref<SceneObject> object);              // pressed like a button
    void Object_Bounce_Anim(Ref<SceneObject> object);      // something was added to it
    void Object_Scale_Animation(Ref<SceneObject> object);  // pops in
    void Obj_Scale_Down_Anim(Ref<SceneObject> object);     // pops out
    void UI_Scale_Y_Animation(Ref<SceneObject> object);    // opens and closes it as a popup
    void UI_Scale_Y_Down_Anim(Ref<SceneObject> object);

    // ---- The streak meter: GameUIManager.Streak.cpp ----

    Ref<Animator> StreakAnimator = Maybe("StreakAnimator");
    Refs<Image> StreakDots = Maybe("StreakDots/*");
    Refs<Image> StreakDotCardAnimImage = Maybe("StreakDotCardAnimImage/*");  // copies of the dots, which fly off when it is full
    Ref<Image> streakRewardImage = Maybe("streakRewardImage");
    Ref<SceneObject> StreakRewardParent = Maybe("StreakRewardParent");
    Ref<SceneObject> Streak_Parent = Maybe("Streak_Parent");
    Ref<SceneObject> Streak_Template = Maybe("Streak_Template");
    List<Ref<SceneObject>> Streak_Imgs;
    Ref<FadeGroup> Streaks = Maybe("Streaks");

    int oldStreakValue = 0;         // what the meter shows
    List<int> StreakIconIndex;      // of every card played in this level; the last ones are the run's
    List<std::string> StreakCards;  // the codes of the run's cards
    std::string currentRunningStreakAnimation, currentStreakLongAnimation;
    Ref<Animator> currentRunningStreakAnimator;

    void AddToStreakIconIndex(int icon) { StreakIconIndex.Add(icon); }
    void AddToStreakCards(Ref<Card> card);
    int LastStreakIcon() const { return StreakIconIndex.back(); }
    void RemoveLastStreakIcon();
    void RemoveLastStreakCard();
    void ClearStreakCard() { StreakCards.clear(); }
    void Update_Streak(StreakEvent event);
    void LoadStreakImgs(int count);

    // ---- Coins: GameUIManager.Coins.cpp ----

    Setting<std::string> Card_Match_Coin_Template{"Card_Match_Coin_Template", "Hud/CardMatchCoin"};
    Ref<SceneObject> Card_Match_Coin_Parent = Maybe("Card_Match_Coin_Parent");
    int Credit_Collected_Coins = 0, Level_Cleared_Coins = 0;  // a level's coin target, in two parts
    int CoinsAddedFromClosedDeck = 0;
    int Entry_Fee = 0;

    // A played card's coins rise over it. Then it is told how many came, and whether the wallet shall show it.
    void Card_Match_Coin(Vector3 position, int value, std::function<void(int, bool)> done);
    Ref<CardMatchCoin> NewCoinLabel(Vector3 position);

    int Coins = 0;       // what the counter shows while it runs up to the player's coins
    Running coinUpdate;  // its run
    Task<> CoinTextAnim(bool textScale);
    int GetValueToAddInCoins(int target) const;

    void Level_Complete(bool isWon);
    int Get_Credits(int target) const;
    void SaveLevelData();

    // ---- Praise over the board: GameUIManager.Coins.cpp ----

    Setting<std::string> TextCalloutTemplate{"TextCalloutTemplate", "Hud/TextCallout"};
    Ref<::TextCallout> TextCallout;
    void ShowStreakTextCallout(Vector3 position, int streak);
    void ShowDiceTextCallout();
    void ShowCrumpledTextCallout();
    void ShowWindmillTextCallout();

    // ---- Others' displays in a level, each in its own folder ----

    Ref<SceneObject> MonthlyPassVIPPassPopup = Maybe("MonthlyPassVIPPassPopup");
    void ShowMonthlyPassVIPPassPopup();
    void CloseMonthlyPassVIPPassPopup();
    // Counts a booster's endless time down on its display. False when there is none.
    bool setBoosterTimer(const std::string& timerKey, const std::string& selectionKey, Ref<SceneObject> display, Ref<Text> text,
                         const std::string& infiniteKey, Ref<Image> background);


    // ================ Levels of a special kind: each lies in its own folder under specials/ ================

    // ---- Train levels ----
    // The railway's pieces, once it is loaded
    Ref<SceneObject> TrainLevelParent, TrainLevelContent, LastStretch, LastStationCarpet;
    Ref<Animator> TrainLevelAnimator;
    List<Ref<SceneObject>> TrainStations, TrainIntermediates, TrainStationTrack;
    Ref<SceneObject> DogObject = Maybe("DogObject"), TrainDogAnim = Maybe("TrainDogAnim"), DogConfetti = Maybe("DogConfetti");
    Ref<SceneObject> TrainStationNumberIndicatorParent = Maybe("TrainStationNumberIndicatorParent");
    Ref<ProgressBar> TrainStationNumberIndicatorSlider = Maybe("TrainStationNumberIndicatorSlider");
    Refs<TrainStationNumberIndicator> TrainStationNumberIndicators = Maybe("TrainStationNumberIndicators/*");
    int ZeroDependancyCardCountInCurrentSegment = 0;  // how many pieces of track this table gives

    int GetTotalTrainSegmentInLevel() const;
    Task<> StartTrainLevelAnimation();  // in place of GameStartAnim
    void SetupTrainLevel();
    void ResumeTrainLevel();
    void LogUIViewedEventForTrainTrackSegment();
    void FadeLayer(bool isOut);
    void ShowTrackAlignmentAnimation();
    Task<> ShowTrainToNextStationAnimation();
    Task<> ShowTrainToLastStationAnimation();
    Task<> ShowTrainStationIndicatorProgress();

    // ---- Wide levels ----
    Ref<SceneObject> LeftBorder = Maybe("LeftBorder"), RightBorder = Maybe("RightBorder");
    static inline float Clamp_x = 0, DoubleValueClamp_x = 0;
    void SetScrollableClamp();
    void StartArrowsAnimation();

    // ---- Balloon baskets ----
    Ref<SceneObject> BalloonBasketCenterObject = Maybe("BalloonBasketCenterObject");
    Ref<SceneObject> BalloonBasketCenterDuplicateObject = Maybe("BalloonBasketCenterDuplicateObject");
    Ref<SceneObject> BalloonBasketHUDIcon = Maybe("BalloonBasketHUDIcon");
    Ref<Animator> BalloonBasketHUDIconAnimator = Maybe("BalloonBasketHUDIcon");
    Ref<SceneObject> BalloonBasketUI;
    Task<> ShowBalloonBasketAchievedAnimation();
    void ShowBalloonBasketAsAchieved();  // on a resumed level
    Ref<BalloonBasketGameLevelUI> GetOrCreateBalloonBasketUI();
    void DestroyBalloonBasketUI();

    Ref<SceneObject> StoreInitFailPopup;  // while it is loaded

private:
    void OnCreate() override;
    void OnDestroy() override;

    void CreateCardMatchCoinPool();
    void FitToDevice();
    void SetCosting();
    void SetDeckSize();
    void ChooseBackground();
    void CountLevelStart();

    void PlayStreakState(const std::string& state);
    void ShowStreakIcons(int count);
    Task<> CheckStreakAnimationCompletion(bool shouldComplete);
    void OnStreakAnimationComplete();
    void PlayFullStreakAnim();
    Task<> PlayNewRewardAnimation();
    void FillAgain(GameManager& game);

    Ref<::TextCallout> NewCallout(Vector3 position);

    Task<> boosterTimeCounter(DateTime end, std::string selectionKey, Ref<SceneObject> display, Ref<Text> text,
                              std::string infiniteKey);

    Tween trayResizing_;
};
