#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

class AllPuzzleButton;
class AllPuzzlesThumbnails;
class Animator;
class Button;
class CompletePuzzlePagedView;
class FadeGroup;
class HistoryPuzzleGridView;
class Image;
class JigsawAlbumTimelineController;
class JigsawEventEntryPopup;
class JigsawHtpPopup;
class JigsawMonthlyFrameRewardView;
class JigsawRewardView;
class PuzzlePlay;
class PuzzleTokenHUD;
class Text;
struct JigsawLook;
struct PuzzleItem;

// The puzzle room: an easel with the current puzzle, and around it the tokens, the time and the prizes. What else is shown in it,
// and when, its states decide.
class JigsawEventPopup : public Component {
public:
    using Action = std::function<void()>;

    // ---- From state to state ----

    JigsawPopupStateMachine stateMachine;
    void TransitionToState(PopupStateType state) { stateMachine.TransitionTo(state); }
    void ClearForFTUE();  // the bare room, while the introduction is prepared
    void SetupForFTUE() { TransitionToState(PopupStateType::FTUE_PREP); }
    void ContinueFtuePostHtp() { TransitionToState(PopupStateType::FTUE); }
    void SetupForLastChance() { TransitionToState(PopupStateType::LAST_CHANCE); }
    void ShowHowToPlay();
    void TransitionToAlbumTimelineState();
    Task<> GoToCurrentPuzzle();
    Task<> GoToCompletedPuzzle(Shared<PuzzleItem> puzzle);
    void BrowseCurrentWeek(const PuzzleItem& from);  // tells the next state which pictures to show
    void ClosePopup();
    void OnHidden();

    // ---- For the states ----

    void SetupCurrentTheme();
    void SetupTheme(const JigsawLook& look);
    void SetCloseAction(Action action);  // none: the button does nothing
    void ShowProgress(int completedPuzzles);
    void ShowLastChanceToast();
    void EnableViewTimelineButton();
    void DisableViewTimelineButton();

    // A panel dips, and then leaves upwards; it comes back the same way. Without a slide `onComplete` is called at once.
    void AnimateInPlayScreen(bool shouldAnimate, Action onComplete);
    void AnimateOutPlayScreen(bool shouldAnimate, Action onComplete = nullptr);
    void AnimateInCompleteScreen(Action onComplete);
    void AnimateOutCompleteScreen();

    void OnPopupViewed(bool isAutoOpen) const;
    void LogPuzzleProgressViewed(const char* openType, int puzzleOrder, int unsolvedPiecesCount) const;

    // ---- Buttons ----

    void OnInfoButtonClick();
    void OnCloseButtonAction();
    void CloseLastChanceUI() { lastChanceObject->SetActive(false); }

    Ref<PuzzlePlay> puzzlePlay = InScene("Board");
    Ref<AllPuzzlesThumbnails> allPuzzlesThumbnails = InScene("Thumbnails");
    Ref<CompletePuzzlePagedView> completedPuzzleParent = InScene("Finished");
    Ref<HistoryPuzzleGridView> allPuzzlesViewHistoryParent = InScene("History");
    Ref<JigsawRewardView> jigsawRewardView = InScene("RewardView");
    Ref<JigsawEventEntryPopup> jigsawEventEntryPopup = InScene("Entry");
    Ref<SceneObject> Pages = InScene("Pages");  // these two are loaded into it when they are needed
    Ref<JigsawHtpPopup> htpPopup;
    Ref<JigsawAlbumTimelineController> jigsawAlbumTimeline;

    Ref<PuzzleTokenHUD> pieceTokenHUD = InScene("Tokens");
    Ref<AllPuzzleButton> allPuzzlesButton = InScene("AllPuzzlesBtn"), viewAlbumTimelineButton = InScene("AlbumBtn");
    Ref<SceneObject> htpInfoButton = InScene("InfoBtn"), closeButton = InScene("CloseButton");
    Ref<Image> timerHeaderBgImage = InScene("HeaderTimer");
    Ref<FadeGroup> grandPrizePanel = InScene("SidePanels");
    Ref<Text> allPuzzlesCompleteText = InScene("AllDone");
    Ref<SceneObject> lastChanceObject = InScene("LastChance");
    Ref<FadeGroup> tapToContinueObject = InScene("Continue");
    Ref<Button> tapToContinueButton = InScene("ContinueBtn");

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override { stateMachine.Cleanup(); }

    void SetupGrandPrize();
    void SetupFrameProgress();
    void TimerHandler(bool isEventTimerOn, std::string text);
    void LogAlbumCTAClick() const;
    Task<> AnimateOutAllThumbnailsScreen();
    void SlideIn(SceneObject& panel, float restY, bool shouldAnimate, Action onComplete);
    void SlideOut(SceneObject& panel, float restY, bool shouldAnimate, Action onComplete);

    Setting<float> duration{"duration", 0.35f}, stepDuration{"stepDuration", 0.1f}, stepLength{"stepLength", 40};
    Ref<Image> bgImage = InScene("Wall"), sidePanelTopImage = InScene("SidePanelTop"),
               sidePanelBottomImage = InScene("SidePanelBottom");
    Ref<Image> grandPrizeTitleImage = InScene("GrandPrizeTitle"), grandPrizeBackgroundImage = InScene("GrandPrize");
    Ref<Image> grandPrizeCoinsBackgroundImage = InScene("GrandPrizeCoins"), allPuzzlesButtonImage = InScene("AllPuzzlesBtn/Face");
    Ref<Image> timerBgImage = InScene("EntryTimer"), rewardHeaderImage = InScene("RewardHeader");
    Ref<Text> timerText = InScene("EntryTimer/Time"), timerHeaderText = InScene("HeaderTimer/Time");
    Ref<Text> grandPrizeCoinsText = InScene("GrandPrizeCoins/Amount"), puzzleProgressText = InScene("ProgressText");
    Ref<SceneObject> grandPrizeRow1 = InScene("PrizeRow1"), grandPrizeRow2 = InScene("PrizeRow2"), XlBadge = InScene("XlBadge");
    Refs<SceneObject> filledProgress = InScene("Filled");
    Ref<Animator> timerClockAnimator = InScene("HeaderTimer"), lastChanceToastAnimator = InScene("LastChanceToast");
    Ref<Animator> cat = InScene("Cat");
    Ref<JigsawMonthlyFrameRewardView> monthlyFrameRewardView = InScene("FrameProgress");

    Shared<JigsawPopupContext> context;
    float puzzlePlayOriginalPos = 0, puzzleCompleteOriginalPos = 0;  // their heights at rest
};
