#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/tutorial/FTUENames.h"
#include "game/tutorial/Spotlight.h"

class Animator;
class Button;
class Card;
class FadeGroup;
class TextAnim;
struct FTUE;
struct HintRange;

// Shows the tutorials of a level, one after the other, and holds the play meanwhile: on a panel that shades all but the cards it
// is about, or as a tip beside a button. Its hand also shows a move to a player who hesitates.
class FirstTimeUserInterface : public Component {
public:
    static inline Ref<FirstTimeUserInterface> Instance;

    void LevelStart();  // the level scene calls it

    // ---- The queue and the panel: FirstTimeUserInterface.cpp ----

    bool IsTutorialProcessing = false;  // a panel or a tip is on the screen
    bool IsNewIntroductionUnlocked = false;
    bool IsHoldingPlay() const { return IsTutorialProcessing || IsNewIntroductionUnlocked; }

    // Now, or after those that wait. If it isn't shown after all (it was seen before, or it comes too late), the game goes on
    // with `otherwise`.
    void ShowFTUE(FTUENames name, std::function<void()> otherwise = nullptr);
    // Those of a table that was just dealt. After the last of them the board goes on with its boosters, and the level begins.
    void ShowAfterTheDeal(const List<FTUENames>& names);
    void CloseFTUE();

    Ref<FadeGroup> FTUEParentV2 = InScene("FTUEParentV2");
    Ref<Button> BackgroundButton = InScene("BackgroundButton");
    List<Ref<Card>> cards;  // those that the panel is about

    // ---- Tips: FirstTimeUserInterface.Tips.cpp. Hiding one that isn't shown does nothing. ----

    Ref<SceneObject> DrawTip = InScene("DrawTip"), WildCardTip = InScene("WildCardTip"), UndoTip = InScene("UndoTip");
    Ref<SceneObject> ExtraCardTip = InScene("ExtraCardTip");
    Ref<SceneObject> StreakTip = InScene("StreakTip"), TrainRaceTip = InScene("TrainRaceTip");
    bool isFTUEShown = false;  // that of the talon or of the wild card: a level has only one of them
    bool IsUndoTutorialProcessing = false;

    void HideTip2();  // the player drew a card
    void HideTip4();  // played the wild card
    void HideTip5();  // took a move back
    void HideExtraCardTips();
    void HideStreakRewardTip() { closeClicked = true; }
    void HideTrainRaceTicketTip() { closeClicked = true; }

    // ---- Hints: FirstTimeUserInterface.Hints.cpp ----

    int gameAssistCount = 0;  // hints shown in this level

    bool ShouldShowHint();  // also chooses the timing in force
    void ShowHint();
    void DisableFtueHand();
    Ref<SceneObject> GetHand();

private:
    void OnCreate() override { Instance = this; }
    void OnFrame() override;

    // The queue. A tutorial is over when its task is, and the task tells whether it was shown.
    struct Request {
        FTUENames name;
        std::function<void()> otherwise;
    };
    void TryRunNextFtue();
    Task<> RunQueue();
    Task<bool> BeginFtue(FTUENames name, Shared<FTUE> data);
    Task<bool> ShowWhatBegins();
    void PutAllAway();
    void HandBack();

    std::deque<Request> _ftueQueue;
    bool _isFtueStepRunning = false;
    bool isBoardWaiting_ = false;
    Shared<FTUE> FTUEdata;  // on the screen, or the last one

    // The panel
    static constexpr float FadeDuration = 0.5f;
    FTUENames ShownName() const;
    Task<bool> ShowPanel();
    void OpenPanel();
    bool IsLearnedByDoing() const;
    void AdjustTipBoxVersionUI(int widthChange, int offsetChange);
    Task<> ClosePanel();
    Task<> UntilClosed() {
        co_await Until([this] { return closeClicked; });
    }
    Task<> UntilClosedOrRead();
    void LogObstacleIntro() const;
    static void LogShown(const char* phylum, std::optional<std::string> what, std::optional<int> value = {},
                         std::optional<float> value2 = {}, std::optional<std::string> value3 = {});

    Ref<SceneObject> Shade = InScene("PanelShade"), Tip = InScene("TipBox"), TipCharacter = InScene("TipCharacter");
    Ref<TextAnim> TipTextAnim = InScene("TipText");
    Ref<Animator> KingAnimator = InScene("TipCharacter/King");
    bool closeClicked = false;  // the panel, or a tip at the streak meter

    // What it points at: FirstTimeUserInterface.Highlights.cpp
    static constexpr int HighlightedCardOrder = 30, FTUESortingOrder = 31;
    void HandleCardHighlighting();
    void HighlightCard(Ref<Card> card, int index);
    void HandlePointingHand(Ref<SceneObject> target);
    void HandleObstacleIntroduction();
    void LiftRopes();
    void KeepTipOffHighlights();
    void ResetCardHighlight();

    Refs<SceneObject> GreenHighlights = InScene("GreenHighlights/*"), YellowHighlights = InScene("YellowHighlights/*");
    Ref<SceneObject> PointingHand = InScene("PointingHand");
    Spotlight spotlight_;

    // Tips
    void LiftTip(Ref<SceneObject> tip, Ref<SceneObject> parent, const std::string& text);
    void PutTipAway(Ref<SceneObject> tip);
    Task<bool> SetTip2();
    Task<bool> SetTip4();
    Task<bool> SetTip5();
    Task<bool> SetExtraCardTip();
    Task<bool> ShowMeterTip(Ref<SceneObject> tip);
    Task<> StayAtMeter(Ref<SceneObject> tip);

    Ref<SceneObject> FTUIParent = InScene("FTUIParent");

    // Hints
    void StartHints();
    void SetHandPos();
    Ref<SceneObject> GetHandPosition(Ref<Card> waste);
    void LogGameAssist(const char* type, const Card& assisted, std::optional<int> cardsLeft, std::optional<std::string> headCard);

    Ref<SceneObject> Hand = InScene("Hand"), HandSpare;  // the hand is lost with a card that it points at
    Setting<Vector3> HandOffset{"HandOffset"};
    Shared<::HintRange> HintRange;
    bool IsShowingTalonOverHint = false;
    float HintDelayTime = 0, HintTimes = 0;
    Ref<Card> HintForHeadCard;
    int HintCardIndex = 0;
};
