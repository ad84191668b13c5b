#include "game/events/trainrace/TrainRacePopups.h"

#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceOfflineToastHelper.h"
#include "game/events/trainrace/TrainRaceStationApplier.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/foundation/constants/Screens.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"

namespace Tags = Constants::Tags;

COMPONENT(TrainRaceEntryPopup, OnAcceptClicked, OnDismissClicked);
COMPONENT(TrainRaceCooldownPopup, OnCloseClicked);
COMPONENT(TrainRaceHowToPlayScreen, OnCloseClicked);

template <class Screen, void (Screen::*OnBack)()>
static void GoBack(const Ref<SceneObject>& screen) {
    (screen->Get<Screen>().Get()->*OnBack)();
}

// The race itself has no way back: a loss must be answered with its own button.
ENLIST(Closing::Ways,
       {Tags::TRAIN_RACE_START, Closing::WhenShown, GoBack<TrainRaceEntryPopup, &TrainRaceEntryPopup::OnDismissClicked>});
ENLIST(Closing::Ways,
       {Tags::TRAIN_RACE_COOLDOWN, Closing::WhenShown, GoBack<TrainRaceCooldownPopup, &TrainRaceCooldownPopup::OnCloseClicked>});
ENLIST(Closing::Ways, {Tags::TRAIN_RACE_HOW_TO_PLAY, Closing::WhenShown,
                       GoBack<TrainRaceHowToPlayScreen, &TrainRaceHowToPlayScreen::OnCloseClicked>});

// ---- The invitation ----

static void MarkEntryPopupSeen() {
    const auto progress = TrainRaceLogic::GetActiveProgress();
    if (!progress) return;
    TrainRaceEventController::MarkEntryPopupShown();
    if (std::exchange(progress->HasSeenEntryPopup, true)) return;
    TrainRaceLogic::SaveLocal();
    TrainRaceEventController::Instance->UIController->UpdateEventIcon();
}

void TrainRaceEntryPopup::Initialize(int stageIndex, bool fromAutoOpen) {
    stageIndex_ = stageIndex;
    cameByItself_ = fromAutoOpen;
    stationLabel->SetText(StationLabel(stageIndex));
    stationApplier->ShowStation(stageIndex);
    MarkEntryPopupSeen();
    shownAtRealtime_ = Clock::RealNow();

    using enum TrainRaceAnalytics::EntryTrigger;
    TrainRaceAnalytics::LogEntryPopupViewed(stageIndex, !fromAutoOpen     ? ManualDashboard
                                                        : stageIndex == 0 ? OncePerSession
                                                                          : BetweenStage);
}

void TrainRaceEntryPopup::Show() {
    TrainRaceScreen::Show();
    FollowTimer([this](const std::string& text) {
        const bool isOver = TrainRaceEventController::Instance->CurrentTimerKind == TrainRaceTimerKind::Finished;
        if (isOver && !isEntering_) return Close();
        countdownLabel->SetText(text);
    });
}

void TrainRaceEntryPopup::LogAction(bool accepted) const {
    TrainRaceAnalytics::LogEntryPopupAction(stageIndex_, float(Clock::RealNow() - shownAtRealtime_), accepted);
}

Task<> TrainRaceEntryPopup::OnAcceptClicked() {
    if (isEntering_ || IsClosing() || ProcessConfig::IsBusy()) co_return;
    if (!TrainRaceOfflineToastHelper::IsOnline()) co_return Close(TrainRaceOfflineToastHelper::ShowOfflineToast);
    Closing::Click();
    LogAction(true);
    isEntering_ = true;
    acceptButton->SetInteractable(false);
    co_await TrainRaceEventController::Instance->EnterStage(stageIndex_, cameByItself_);
    Close();
}

void TrainRaceEntryPopup::OnDismissClicked() {
    if (isEntering_ || IsClosing()) return;
    Closing::ClickAndCloseSound();
    LogAction(false);
    Close();
}

// ---- The wait ----

void TrainRaceCooldownPopup::Initialize() {
    const bool isLoss = TrainRaceLogic::IsLossCooldownType();
    lossSummaryRoot->SetActive(isLoss);
    if (isLoss) ticketsLostLabel->SetText(std::to_string(std::max(0, TrainRaceLogic::GetActiveProgress()->TicketsLost)));
}

void TrainRaceCooldownPopup::Show() {
    TrainRaceScreen::Show();
    FollowTimer([this](const std::string& text) {
        if (TrainRaceEventController::Instance->CurrentTimerKind != TrainRaceTimerKind::Cooldown) return Leave();
        countdownLabel->SetText(text);
    });
}

void TrainRaceCooldownPopup::OnCloseClicked() {
    if (IsClosing()) return;
    Closing::ClickAndCloseSound();
    Leave();
}

void TrainRaceCooldownPopup::Leave() {
    MarkEndPopupSeen();
    Close();
}

// ---- The rules ----

void TrainRaceHowToPlayScreen::Initialize(Shared<TrainRaceStationConfig> station, bool isLastStation) {
    Get<TrainRaceStationApplier>()->Apply(station);
    advanceToNextStationText->SetActive(!isLastStation);
}

void TrainRaceHowToPlayScreen::OnCloseClicked() {
    if (IsClosing()) return;
    Closing::ClickAndCloseSound();
    Close();
}
