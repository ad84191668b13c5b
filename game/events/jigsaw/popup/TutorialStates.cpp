#include "game/events/jigsaw/popup/TutorialStates.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/JigsawEventEntryPopup.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/JigsawHtpPopup.h"
#include "game/events/jigsaw/popup/PuzzlePlay.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/screens/InputLock.h"

using namespace JigsawScreens;
using enum PopupStateType;
using Constants::Event::JigsawPuzzle::Id;
namespace Words = Constants::AnalyticsConstants;

static void LogFTUE(const char* step) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::FTUE,
                                   {.kingdom = step,
                                    .phylum = Id,
                                    .order = EventAnalytics::GetEventCycleCountInfo(*Jigsaw().GetJigsawEvent()),
                                    .family = Jigsaw().GetCurrentEventStartTime()});
}

// ---- Up to the gift ----

void FTUEPrepState::Enter(PopupStateType) {
    popup.ClearForFTUE();
    context.StartRoutine(Introduce());
}

Task<> FTUEPrepState::Introduce() {
    try {
        co_await LoadData();
        if (JigsawHelper::CanShowAlbumFTUE()) co_await ShowAlbum();
    } catch (...) {
        AnalyticsSDK::LogException("FTUEPrepState.LoadData");
    }
    co_await Start2StepFTUE();
}

Task<> FTUEPrepState::LoadData() {
    const InputLock quiet;
    JigsawAlbumTimelineController& album = *popup.jigsawAlbumTimeline;
    album.Open(nullptr);
    album.ShowLoading(nullptr);
    const Ref<JigsawThemeDownloadManager> themes = JigsawThemeDownloadManager::Instance;
    co_await themes->Run(themes->GetInitialThemesUserDataAsync());
    album.HideLoading();
}

Task<> FTUEPrepState::ShowAlbum() {
    JigsawAlbumTimelineController& album = *popup.jigsawAlbumTimeline;
    album.HighlightCurrentWeek();
    if (!album.TryOrganizeData("album_intro")) co_return;
    album.ShowTimeline();
    LogFTUE(Words::Ftue::ALBUM_INTRO);
    co_await Until([&album] { return !album.IsWaitingForTapOnWeek(); });
}

Task<> FTUEPrepState::Start2StepFTUE() {
    LogFTUE(Words::Ftue::JIGSAW_INTRO);
    if (popup.jigsawAlbumTimeline) Hide(popup.jigsawAlbumTimeline);
    const bool knowsRules = co_await popup.jigsawEventEntryPopup->OpenJigsawEntryPopup(popup.pieceTokenHUD);
    if (knowsRules)
        popup.ContinueFtuePostHtp();
    else
        Jigsaw().OpenHowToPlay();
}

// ---- The rules ----

void HowToPlayState::Enter(PopupStateType previous) {
    previousState = previous;
    popup.htpPopup->Open([this] { OnBackButtonPressed(); });
    AnalyticsSDK::LogUIViewedEvent(popup.htpPopup->Object(), {.phylum = Id,
                                                              .analyticsClass = Words::HOW_TO_PLAY,
                                                              .family = Jigsaw().GetCurrentEventStartTime(),
                                                              .value = Jigsaw().GetCurrentPuzzleRevealedPiecesCount()});
}

void HowToPlayState::Exit(PopupStateType) { Hide(popup.htpPopup); }

void HowToPlayState::OnBackButtonPressed() {
    BasePopupState::OnBackButtonPressed();
    if (popup.jigsawEventEntryPopup->IsOnFTUIFlow) return TransitionTo(FTUE);
    TransitionTo(previousState == ALL_PUZZLES_VIEW ? ALL_PUZZLES_VIEW : PUZZLE_PLAY);
}

// ---- The first piece ----

void FTUEState::Enter(PopupStateType) {
    Show(popup.grandPrizePanel);
    FadeTo(popup.grandPrizePanel, 1, 0.3);
    Show(popup.timerHeaderBgImage);
    popup.LogPuzzleProgressViewed(Words::AUTO, 1, 0);
    context.StartRoutine(ShowPuzzleHighlight());
}

Task<> FTUEState::ShowPuzzleHighlight() {
    co_await Seconds(0.25);
    TransitionTo(PUZZLE_PLAY);
    co_await popup.jigsawEventEntryPopup->ShowPuzzleHighlight(popup.puzzlePlay->FirstPiece());
}
