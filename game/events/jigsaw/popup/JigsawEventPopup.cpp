#include "game/events/jigsaw/popup/JigsawEventPopup.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/PuzzleDetails.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/album/JigsawMonthlyFrameRewardView.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/AllPuzzleButton.h"
#include "game/events/jigsaw/popup/AllPuzzlesThumbnails.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/CompletePuzzlePagedView.h"
#include "game/events/jigsaw/popup/HistoryPuzzleGridView.h"
#include "game/events/jigsaw/popup/JigsawEventEntryPopup.h"
#include "game/events/jigsaw/popup/PuzzlePlay.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/NetworkData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"
#include "game/screens/InputController.h"
#include "game/screens/InputLock.h"

COMPONENT(JigsawEventPopup, OnInfoButtonClick, OnCloseButtonAction, CloseLastChanceUI, GoToCurrentPuzzle);

using namespace JigsawScreens;
using enum PopupStateType;
using FirebaseData::JigsawFrameType;
namespace Words = Constants::AnalyticsConstants;

void JigsawEventPopup::OnCreate() {
    puzzlePlayOriginalPos = puzzlePlay->Object().Position().y;
    puzzleCompleteOriginalPos = completedPuzzleParent->Object().Position().y;
    context = MakeShared<JigsawPopupContext>(*this);
    stateMachine.Initialize(*context);
    AnimateOutCompleteScreen();
    puzzlePlay->OnPieceRevealed.Add(this, [this](bool wasLast) { cat->Play(wasLast ? "Cheers" : "Perks", 0); });
    if (JigsawEventController::Instance) Jigsaw().OnTimerUpdate.Add(this, &JigsawEventPopup::TimerHandler);
}

// On every opening: an XL run may have begun, or a past week's look may be left from the album.
void JigsawEventPopup::OnEnable() try {
    if (!JigsawEventController::Instance) return;
    SetupCurrentTheme();
    SetupGrandPrize();
    SetupFrameProgress();
    ShowProgress(Jigsaw().GetCompletedPuzzleCount());
    Jigsaw().NotifyTimerTo(std::bind_front(&JigsawEventPopup::TimerHandler, this));
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventPopup.Start");
}

// ---- What stands around the puzzle ----

void JigsawEventPopup::SetupCurrentTheme() {
    SetupTheme(Jigsaw().GetCurrentTheme());
    allPuzzlesThumbnails->SetupHeader();
}

void JigsawEventPopup::SetupTheme(const JigsawLook& look) {
    bgImage->SetSprite(look.Background);
    sidePanelTopImage->SetSprite(look.SidePanelTop);
    sidePanelBottomImage->SetSprite(look.SidePanelBottom);
    grandPrizeTitleImage->SetSprite(look.GrandPrizeTitle);
    grandPrizeBackgroundImage->SetSprite(look.GrandPrizeBackground);
    grandPrizeCoinsBackgroundImage->SetSprite(look.GrandPrizeCoinsBackground);
    allPuzzlesButtonImage->SetSprite(look.AllPuzzlesButton);
    rewardHeaderImage->SetSprite(look.PuzzleRewardHeaderBG);
    for (const Ref<Image>& timer : {timerBgImage, timerHeaderBgImage}) timer->SetSprite(look.TimerBg);
    for (const Ref<Text>& time : {timerText, timerHeaderText}) time->SetColor(look.TimerFontColor);

    const bool isXL = Jigsaw().IsXLVersionRunning();
    Show(XlBadge, isXL);
    SceneObject& coins = grandPrizeCoinsBackgroundImage->Object();
    coins.SetSize({isXL ? 346 : 310.33f, coins.Size().y});
}

void JigsawEventPopup::SetupGrandPrize() try {
    const size_t perRow = Jigsaw().IsXLVersionRunning() ? 3 : 2;
    List<Reward> rows[2];
    for (const Reward& reward : Jigsaw().GetLastPuzzleDetails()->Rewards()) {
        if (RewardHelper::IsRewardTypeCoin(reward.Name))
            grandPrizeCoinsText->SetText(PuzzleDetails::GetDisplayCount(reward.Name, reward.Quantity));
        else if (List<Reward>& row = rows[rows[0].size() == perRow]; row.size() < perRow)
            row.Add(reward);
    }
    RewardCell::Fill(grandPrizeRow1, rows[0], RewardCell::Label::Minutes, grandPrizeRow1->Size().y);
    RewardCell::Fill(grandPrizeRow2, rows[1], RewardCell::Label::Minutes, grandPrizeRow2->Size().y);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventPopup.SetupGrandPrize");
}

// The next frame that the player can win
void JigsawEventPopup::SetupFrameProgress() try {
    const auto theme = Jigsaw().GetCurrentThemeDetails();
    Hide(monthlyFrameRewardView);
    if (!theme) return JigsawHelper::Warn("SetupFrameProgress", "Current Puzzle Week is not part of any theme");
    const int completed = JigsawHelper::CompletedSetsOf(theme->Identifier);
    const JigsawFrameRewards& frames = *theme->FrameRewards;
    if (completed >= frames.Gold->RequiredPuzzleSets) return;
    Show(monthlyFrameRewardView);
    const bool hasSilver = completed >= frames.Silver->RequiredPuzzleSets;
    monthlyFrameRewardView->Init(completed, hasSilver ? *frames.Gold : *frames.Silver, true,
                                 hasSilver ? JigsawFrameType::GOLD : JigsawFrameType::SILVER);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventPopup.SetupFrameProgress");
}

void JigsawEventPopup::ShowProgress(int completedPuzzles) {
    puzzleProgressText->SetText(fmt::format("{}/{}", completedPuzzles, Constants::Size::JIGSAW_PUZZLES_TO_WIN));
    for (int mark = 0; mark < filledProgress.Count(); mark++) Show(filledProgress[mark], mark < completedPuzzles);
}

void JigsawEventPopup::TimerHandler(bool isEventTimerOn, std::string text) {
    timerText->SetText(text);
    timerHeaderText->SetText(text);
    if (!isEventTimerOn) timerClockAnimator->Play(Constants::ANIMATIONS::TIMER_IDLE);
}

void JigsawEventPopup::ShowLastChanceToast() {
    if (Jigsaw().isLastChance) PlayToast(lastChanceToastAnimator);
}

// ---- Buttons ----

void JigsawEventPopup::SetCloseAction(Action action) {
    Event<>& tap = closeButton->Get<Button>()->Tap;
    tap.Clear();
    if (action) tap.Add(this, std::move(action));
}

void JigsawEventPopup::OnInfoButtonClick() {
    Closing::Click();
    Jigsaw().OpenHowToPlay();
}

void JigsawEventPopup::OnCloseButtonAction() { Closing::Click(); }

void JigsawEventPopup::EnableViewTimelineButton() {
    if (JigsawHelper::IsCurrentBundlePartOfAnyTheme())
        viewAlbumTimelineButton->Show(false);
    else
        DisableViewTimelineButton();
}

void JigsawEventPopup::DisableViewTimelineButton() { viewAlbumTimelineButton->Hide(false); }

// ---- From state to state ----

void JigsawEventPopup::ClearForFTUE() {
    DisableViewTimelineButton();
    allPuzzlesButton->Hide(false);
    AnimateOutPlayScreen(false);
    grandPrizePanel->SetAlpha(0);
    Hide(htpInfoButton, closeButton, grandPrizePanel, timerHeaderBgImage, allPuzzlesCompleteText);
    Show(pieceTokenHUD);
}

// The introduction goes on even when the page couldn't be loaded.
void JigsawEventPopup::ShowHowToPlay() {
    if (!IsOn()) return;
    if (htpPopup)
        TransitionToState(HOW_TO_PLAY);
    else if (jigsawEventEntryPopup->IsOnFTUIFlow)
        ContinueFtuePostHtp();
}

void JigsawEventPopup::TransitionToAlbumTimelineState() {
    if (!NetworkData::IsInternetConnection()) {
        return OfferRetryWithoutInternet(
            [self = Ref(this)] { self->TransitionToAlbumTimelineState(); },
            {.onClose = [self = Ref(this)] { self->EnableViewTimelineButton(); }, .screenName = "Jigsaw"});
    }
    Jigsaw().EnsureAlbumReady([this, quiet = InputLock()] {
        LogAlbumCTAClick();
        TransitionToState(ALBUM_TIMELINE);
    });
}

void JigsawEventPopup::BrowseCurrentWeek(const PuzzleItem& from) {
    context->ThemePackToShow = Jigsaw().CurrentPuzzlePack();
    context->CurrentPuzzleIndex = Jigsaw().GetCurrentPuzzleIndex();
    context->HasCompletedAllPuzzle = Jigsaw().HasCompletedAllPuzzles();
    context->PuzzleIndexToGoTo = from.Order;
}

Task<> JigsawEventPopup::AnimateOutAllThumbnailsScreen() {
    const InputLock quiet;
    allPuzzlesThumbnails->Get<Animator>()->Play("AllPuzzle_outro");
    co_await Seconds(0.6);
    Hide(allPuzzlesThumbnails);
}

Task<> JigsawEventPopup::GoToCurrentPuzzle() {
    co_await AnimateOutAllThumbnailsScreen();
    TransitionToState(PUZZLE_PLAY);
    LogPuzzleProgressViewed(Words::MANUAL, Jigsaw().GetCurrentPuzzleIndex(), Jigsaw().GetCurrentPuzzleCoveredPiecesCount());
}

Task<> JigsawEventPopup::GoToCompletedPuzzle(Shared<PuzzleItem> puzzle) {
    co_await AnimateOutAllThumbnailsScreen();
    BrowseCurrentWeek(*puzzle);
    TransitionToState(COMPLETED_PUZZLE_VIEW);
    LogPuzzleProgressViewed(Words::MANUAL, puzzle->Order, 0);
}

void JigsawEventPopup::ClosePopup() {
    if (!InputController::CanInput) return;
    Jigsaw().CloseJigsawEventPopup(false);
    JigsawThemeDownloadManager::Instance->ReleaseThemesFromMemory();
}

void JigsawEventPopup::OnHidden() {
    if (IsOn()) return;
    Hide(lastChanceToastAnimator);
    if (Jigsaw().GetCurrentPuzzleContent()) TransitionToState(PUZZLE_PLAY);
}

// ---- Slides ----

void JigsawEventPopup::SlideIn(SceneObject& panel, float restY, bool shouldAnimate, Action onComplete) {
    Finish(&panel);
    if (!shouldAnimate || !IsOn()) {
        panel.SetPosition({panel.Position().x, restY, 0});
        return onComplete();
    }
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Sequence()
        .Append(MoveTo(panel, {Keep, restY - stepLength}, duration, Ease::OutCubic))
        .Append(MoveTo(panel, {Keep, restY}, stepDuration, Ease::InCubic))
        .With(this)
        .Then(std::move(onComplete));
}

void JigsawEventPopup::SlideOut(SceneObject& panel, float restY, bool shouldAnimate, Action onComplete) {
    Finish(&panel);
    const float away = panel.Size().y + Screen::GetView().area.width + stepLength;
    if (!shouldAnimate) {
        panel.SetPosition({panel.Position().x, away, 0});
        if (onComplete) onComplete();
        return;
    }
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    Sequence()
        .Append(MoveTo(panel, {Keep, restY - stepLength}, stepDuration, Ease::OutCubic))
        .Append(MoveTo(panel, {Keep, away}, duration, Ease::InCubic))
        .With(this)
        .Then(std::move(onComplete));
}

void JigsawEventPopup::AnimateInPlayScreen(bool shouldAnimate, Action onComplete) {
    puzzlePlay->Get<FadeGroup>()->SetInteractable(true);
    SlideIn(puzzlePlay->Object(), puzzlePlayOriginalPos, shouldAnimate, std::move(onComplete));
}

// Another page has the word already, and a last piece that was uncovered now would call for the reward there.
void JigsawEventPopup::AnimateOutPlayScreen(bool shouldAnimate, Action onComplete) {
    puzzlePlay->Get<FadeGroup>()->SetInteractable(false);
    SlideOut(puzzlePlay->Object(), puzzlePlayOriginalPos, shouldAnimate, std::move(onComplete));
}

void JigsawEventPopup::AnimateInCompleteScreen(Action onComplete) {
    Show(completedPuzzleParent);
    SlideIn(completedPuzzleParent->Object(), puzzleCompleteOriginalPos, true, std::move(onComplete));
}

void JigsawEventPopup::AnimateOutCompleteScreen() {
    SlideOut(completedPuzzleParent->Object(), puzzleCompleteOriginalPos, false, nullptr);
    Hide(completedPuzzleParent);
}

// ---- For analytics ----

void JigsawEventPopup::OnPopupViewed(bool isAutoOpen) const {
    const char* openType = isAutoOpen ? Words::AUTO : Words::MANUAL;
    LogPuzzleProgressViewed(Jigsaw().isLastChance ? Words::LAST_CHANCE : openType, Jigsaw().GetCurrentPuzzleIndex(),
                            Jigsaw().GetCurrentPuzzleCoveredPiecesCount());
}

void JigsawEventPopup::LogPuzzleProgressViewed(const char* openType, int puzzleOrder, int unsolvedPiecesCount) const {
    AnalyticsSDK::LogUIViewedEvent(puzzlePlay->Object(), {.phylum = Constants::Event::JigsawPuzzle::Id,
                                                          .analyticsClass = openType,
                                                          .family = Jigsaw().GetCurrentEventStartTime(),
                                                          .value = puzzleOrder,
                                                          .value2 = static_cast<float>(unsolvedPiecesCount)});
}

void JigsawEventPopup::LogAlbumCTAClick() const {
    const std::string theme = Jigsaw().GetCurrentThemeIdentifier();
    const JigsawMonthlyFrameRewardView& frame = *monthlyFrameRewardView;
    const float share = static_cast<float>(frame.CurrentProgress) / static_cast<float>(std::max(frame.RequiredProgress, 1));
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = Words::Home::PUZZLE_ALBUM,
                                                                           .phylum = Words::CTA,
                                                                           .analyticsClass = Words::TAP,
                                                                           .order = theme,
                                                                           .family = NameOf(stateMachine.CurrentStateType()),
                                                                           .value = JigsawHelper::CompletedSetsOf(theme),
                                                                           .value2 = share});
}
