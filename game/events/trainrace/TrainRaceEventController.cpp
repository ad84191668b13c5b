#include "game/events/trainrace/TrainRaceEventController.h"

#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/HandOff.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceDashboardIcon.h"
#include "game/events/trainrace/TrainRaceDownloadManager.h"
#include "game/events/trainrace/TrainRaceOfflineToastHelper.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Events.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

COMPONENT(TrainRaceEventController);

using namespace TrainRaceLogic;
using Controller = TrainRaceEventController;

ENLIST(HandOff::Events, {Constants::Event::TrainRace::Id, [] { return bool(Controller::Instance); },
                         [] { return Controller::Instance->ShowEventProgressOnGameStart(); }});

static bool IsWindowOver() {
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    return race && IsEventWindowOver(*race);
}

int TrainRaceEventController::GetCurrentStageIndex() {
    const Shared<Progress> progress = GetActiveProgress();
    return progress ? std::clamp(progress->CurrentStageIndex, 0, FinalStageIndex) : 0;
}

int TrainRaceEventController::ResolveWinStage() { return IsWinAllCooldownType() ? FinalStageIndex : GetCurrentStageIndex(); }

// ---- Arriving ----

void TrainRaceEventController::OnEnable() {
    OnStageOutcome.Add(this, [this](StageOutcome outcome, LossReason) {
        UIController->UpdateEventIcon();
        if (outcome == StageOutcome::Win) Run(HandleStageWin(false));
    });
    UnbiasedTime::OnTimeUpdate.Add(this, [this] {
        RefreshTimerNow();
        UIController->eventIcon->HandleTimerTick();
    });
    RefreshTimerNow();
}

void TrainRaceEventController::OnDisable() {
    OnStageOutcome.RemoveOf(this);
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
}

bool TrainRaceEventController::IsEventAssignedToUser() {
    return WithRace("TrainRaceEventController.IsEventAssignedToUser",
                    [](TrainRaceEvent& race, Progress&) { return race.IsEnabled; });
}

bool TrainRaceEventController::IsEventEnabledForUser() {
    return WithRace("TrainRaceEventController.IsEventEnabledForUser", [](TrainRaceEvent& race, Progress&) {
        return race.IsEnabled && ServerDataConfig::CurrentLevelIndex() >= race.LevelStart;
    });
}

Task<> TrainRaceEventController::ResolveOnDashboard() {
    UIController->UpdateEventIcon();
    inputBlock_.Set(true);
    co_await DownloadGate::UntilResolved();
    OnDashboardLoaded();
    // After a won level the tickets fly in turn with those of the other events.
    if (!ServerDataConfig::Player().LevelEndProgressData) co_await ShowEventProgressOnGameStart();
}

void TrainRaceEventController::OnDashboardLoaded() {
    inputBlock_.Set(false);
    RefreshTimerNow();
    UIController->UpdateEventIcon();
}

void TrainRaceEventController::PreloadStationAssets() {
    const Ref<TrainRaceDownloadManager> downloads = TrainRaceDownloadManager::EnsureInstance();
    downloads->Run(downloads->PrepareStationAssetsAsync());
}

bool TrainRaceEventController::AreTrainRaceAssetsReady() {
    return TrainRaceDownloadManager::Instance && TrainRaceDownloadManager::Instance->AreAllStationAssetsLoaded();
}

Task<> TrainRaceEventController::ShowEventProgressOnGameStart() try {
    const Shared<Progress> progress = GetActiveProgress();
    const Ref<TrainRaceDashboardIcon> icon = UIController->eventIcon;
    if (!progress || progress->PendingDooberTickets < 1 || !icon->IsShown()) co_return;
    co_await icon->TicketDooberAnim(progress->PendingDooberTickets);
    progress->PendingDooberTickets = 0;
    SaveLocal();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEventController.ShowEventProgressOnGameStart");
}

// ---- The countdown ----

void TrainRaceEventController::RefreshTimerNow() try {
    const TrainRaceTimerKind before = CurrentTimerKind;
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    const std::optional<TimeSpan> cooldown = CooldownLeft();
    const TimeSpan left = cooldown ? *cooldown : race ? race->RemainingPlayableEventTime() : TimeSpan();
    if (left > TimeSpan()) {
        CurrentTimerKind = cooldown ? TrainRaceTimerKind::Cooldown : TrainRaceTimerKind::Event;
        CurrentTimerText = Extensions::FormatTimeSpan(left);
    } else {
        CurrentTimerKind = TrainRaceTimerKind::Finished;
        CurrentTimerText =
            LocalizationData::GetLocalizedString(IsRaceActive() ? Localize::TRAIN_RACE_END_TIMER_TEXT : Localize::FINISHED_TEXT);
    }
    OnTimerTick();
    if (CurrentTimerKind != before) UIController->UpdateEventIcon();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEventController.EmitTimerTick");
}

// ---- A tap on the icon ----

void TrainRaceEventController::OnEventIconClicked() {
    if (!DashboardAutoOpen::IsHomeBusy() && !iconClickInFlight_) Run(AnswerIconClick());
}

Task<> TrainRaceEventController::AnswerIconClick() try {
    const Hold inFlight(iconClickInFlight_);
    if (!AreTrainRaceAssetsReady() && !co_await UIController->EnsureTrainRaceAssets()) co_return;
    if (!TrainRaceOfflineToastHelper::IsOnlineOrShowToast()) co_return;
    ResolveIdleIfExpired();
    if (HasUncollectedStageWin())
        co_await HandleStageWin(false);
    else if (!co_await OpenWhatIsDue())
        UIController->UpdateEventIcon();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEventController.OnEventIconClicked");
}

Task<bool> TrainRaceEventController::OpenWhatIsDue() {
    const Shared<Progress> progress = GetActiveProgress();
    if (!progress) co_return false;
    const StageOutcome outcome = GetCurrentOutcome();
    const int stage = GetCurrentStageIndex();
    if (outcome == StageOutcome::Loss && !progress->HasSeenEndPopup) co_return co_await UIController->OpenRacePopup(stage);
    if (IsInCooldown()) co_return co_await UIController->OpenCooldownPopup();
    if (!progress->IsEventStarted || HasCooldownRecord())
        co_return !IsWindowOver() && co_await UIController->OpenEntryPopup(stage, false);

    if (outcome == StageOutcome::InProgress) co_return co_await UIController->OpenRacePopup(stage);
    if (outcome == StageOutcome::Loss) co_return co_await UIController->OpenCooldownPopup();
    if (stage >= FinalStageIndex) co_return false;
    co_return co_await UIController->OpenEntryPopup(stage + 1, false);
}

// ---- Into a station, and out of a won one ----

Task<> TrainRaceEventController::EnterStage(int stage, bool fromAutoOpen) {
    try {
        if (TrainRaceOfflineToastHelper::IsOnline() && !IsWindowOver()) {
            const bool hasRoster = HasPendingBotsForStage(stage) || botPrefetchInFlightStage_ == stage;
            TrainRaceLogic::EnterStage(stage);
            RefreshTimerNow();
            UIController->UpdateEventIcon();
            if (!hasRoster) Start(FetchAndInstallRosterAsync(stage));
            co_await UIController->OpenRacePopup(stage, fromAutoOpen, true);
        }
    } catch (...) {
        AnalyticsSDK::LogException("TrainRaceEventController.EnterStage");
    }
}

Task<> TrainRaceEventController::HandleStageWin(bool fromAutoOpen) {
    try {
        const Hold collecting(isCollectingWin_);
        const int stage = ResolveWinStage();
        co_await UIController->OpenRacePopupWin(stage);
        co_await UIController->PlayRewardChest(stage);
        co_await StampCollectionRewardController::ShowRewardAndWait();
        co_await AdvanceAfterWin(stage, fromAutoOpen);
    } catch (...) {
        AnalyticsSDK::LogException("TrainRaceEventController.HandleStageWin");
    }
}

Task<> TrainRaceEventController::AdvanceAfterWin(int stage, bool fromAutoOpen) {
    UIController->UpdateEventIcon();
    if (stage < FinalStageIndex && !IsWindowOver()) co_await UIController->OpenEntryPopup(stage + 1, fromAutoOpen);
}
