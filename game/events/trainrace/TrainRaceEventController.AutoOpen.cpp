#include "game/events/trainrace/TrainRaceEventController.h"

#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceOfflineToastHelper.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/foundation/EventClock.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"

// What the train race opens by itself: for each station an invitation, one look at how it stands, and its end.

using namespace TrainRaceLogic;
using Controller = TrainRaceEventController;

// ---- The invitation ----

static std::optional<int> levelPlaysSinceEntryPopupShown;  // none while this run of the app has shown no invitation

void TrainRaceEventController::MarkEntryPopupShown() { levelPlaysSinceEntryPopupShown = 0; }
void TrainRaceEventController::ResetEntryPopupSessionState() { levelPlaysSinceEntryPopupShown.reset(); }

ENLIST(ProcessConfig::OnLevelEndTrigger, [] {
    if (levelPlaysSinceEntryPopupShown) levelPlaysSinceEntryPopupShown = SafeAdd(*levelPlaysSinceEntryPopupShown, 1);
});

static bool IsEntryCadenceDue(const TrainRaceEvent& race) {
    return !levelPlaysSinceEntryPopupShown || *levelPlaysSinceEntryPopupShown >= std::max(1, race.EntryPopupLevelCadence);
}

// A chest that waits comes first: entering a station would wipe it out.
static std::optional<int> GetEntryPromptStage(const TrainRaceEvent& race, const Progress& progress) {
    if (ServerDataConfig::CurrentLevelIndex() < race.LevelStart || IsInCooldown() || HasUncollectedStageWin()) return {};
    if (HasCooldownRecord() || !progress.IsEventStarted) return 0;
    const int stage = Controller::GetCurrentStageIndex();
    if (GetCurrentOutcome(race) != StageOutcome::Win || stage >= FinalStageIndex) return {};
    return stage + 1;
}

bool TrainRaceEventController::ShouldAutoOpenEntryPopup(int stage) {
    return WithRace("TrainRaceEventController.ShouldAutoOpenEntryPopup", [stage](TrainRaceEvent& race, Progress& progress) {
        return AreTrainRaceAssetsReady() && !IsEventWindowOver(race) && GetEntryPromptStage(race, progress) == stage &&
               IsEntryCadenceDue(race);
    });
}

static Task<> AutoOpenEntryPopup(int stage) { co_await Controller::Instance->UIController->OpenEntryPopup(stage, true); }

// ---- How it stands ----

static bool IsOnLastChance(const TrainRaceStageConfig& stage, const Progress& progress) {
    return (stage.MaxWins > 0 && progress.WinCount >= stage.MaxWins - 1) ||
           (stage.MaxLosses > 0 && progress.LossCount >= stage.MaxLosses - 1);
}

bool TrainRaceEventController::ShouldAutoOpenProgressPopup(int stage) {
    return WithRace("TrainRaceEventController.ShouldAutoOpenProgressPopup", [stage](TrainRaceEvent& race, Progress& progress) {
        const bool isRaced =
            progress.IsEventStarted && GetCurrentStageIndex() == stage && GetCurrentOutcome(race) == StageOutcome::InProgress;
        const auto config = race.GetResolvedStage(stage);
        if (!AreTrainRaceAssetsReady() || progress.HasShownProgressPopup || !isRaced || !config) return false;
        if (IsOnLastChance(*config, progress)) return true;
        const auto popup = race.GetStagePopup(stage);
        const DateTime entry = ParseUtcOrDefault(progress.StageEntryUtcString);
        return entry != DateTime::Min && EventClock::UtcNow() >= entry.AddSeconds(popup ? popup->ProgressDelay.value_or(0) : 0);
    });
}

// Offline it stays due, like the end.
static Task<> AutoOpenProgressPopup(int stage) {
    if (!TrainRaceOfflineToastHelper::IsOnline()) co_return;
    GetActiveProgress()->HasShownProgressPopup = true;
    SaveLocal();
    co_await Controller::Instance->UIController->OpenRacePopup(stage, true);
}

// ---- The end ----

bool TrainRaceEventController::ShouldAutoOpenEndPopup(int stage) {
    return WithRace("TrainRaceEventController.ShouldAutoOpenEndPopup", [stage](TrainRaceEvent& race, Progress& progress) {
        if (!AreTrainRaceAssetsReady()) return false;
        if (HasUncollectedStageWin()) return stage == ResolveWinStage() && !progress.HasAutoOpenedWinSequence;
        return GetCurrentOutcome(race) == StageOutcome::Loss && !progress.HasSeenEndPopup && stage == GetCurrentStageIndex();
    });
}

static Task<> AutoOpenEnd(int /*stage*/) {
    if (!TrainRaceOfflineToastHelper::IsOnline()) co_return;
    if (GetCurrentOutcome() != StageOutcome::Win) {
        co_await Controller::Instance->UIController->OpenRacePopup(Controller::GetCurrentStageIndex(), true);
        co_return;
    }
    GetActiveProgress()->HasAutoOpenedWinSequence = true;
    SaveLocal();
    co_await Controller::Instance->HandleStageWin(true);
}

// ---- In the queue ----

namespace {

using Opening = Task<> (*)(int stage);

Task<> Open(Opening open, int stage, const char* tag) try { co_await open(stage); } catch (...) {
    AnalyticsSDK::LogException(tag);
}

std::function<void()> Opens(Opening open, int stage, const char* tag) {
    return [=] {
        if (Controller::Instance) Controller::Instance->Run(Open(open, stage, tag));
    };
}

// One kind of popup, which has a name of its own for each station.
struct StationPopups {
    PopupName names[FinalStageIndex + 1];
    bool (*isDue)(int stage);
    Opening open;
    std::optional<int> TrainRacePopupConfig::* priority;
    const char* tag;
};

struct {
    void Add(const StationPopups& kind) const {
        for (int stage = 0; stage <= FinalStageIndex; stage++) {
            const auto score = [=] {
                const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
                const auto popup = race ? race->GetStagePopup(stage) : nullptr;
                return popup ? (*popup).*kind.priority : std::nullopt;
            };
            PopupCatalogue.Add({kind.names[stage], [=] { return Controller::Instance && kind.isDue(stage); },
                                Opens(kind.open, stage, kind.tag), score});
        }
    }
} ForEachStation;

using enum PopupName;

}

ENLIST(ForEachStation, {{TRAIN_RACE_ENTRY_STAGE_1, TRAIN_RACE_ENTRY_STAGE_2, TRAIN_RACE_ENTRY_STAGE_3},
                        Controller::ShouldAutoOpenEntryPopup,
                        AutoOpenEntryPopup,
                        &TrainRacePopupConfig::EntryPriority,
                        "DashboardAutoOpen.GetTrainRaceEntryEvent.impl"});
ENLIST(ForEachStation, {{TRAIN_RACE_PROGRESS_STAGE_1, TRAIN_RACE_PROGRESS_STAGE_2, TRAIN_RACE_PROGRESS_STAGE_3},
                        Controller::ShouldAutoOpenProgressPopup,
                        AutoOpenProgressPopup,
                        &TrainRacePopupConfig::ProgressPriority,
                        "DashboardAutoOpen.GetTrainRaceProgressEvent.impl"});
ENLIST(ForEachStation, {{TRAIN_RACE_END_STAGE_1, TRAIN_RACE_END_STAGE_2, TRAIN_RACE_END_STAGE_3},
                        Controller::ShouldAutoOpenEndPopup,
                        AutoOpenEnd,
                        &TrainRacePopupConfig::EndPriority,
                        "DashboardAutoOpen.GetTrainRaceEndEvent.impl"});
ENLIST(PopupCatalogue, {TRAIN_RACE_COOLDOWN, AutoOpenCatalogue::NeverDue,
                        Opens([](int) -> Task<> { co_await Controller::Instance->UIController->OpenCooldownPopup(); }, 0,
                              "DashboardAutoOpen.GetTrainRaceCooldownEvent.impl")});
ENLIST(DashboardAutoOpen::TurnGoesOn, [] {
    return Controller::Instance && (Controller::Instance->IsCollectingWin() || Controller::Instance->UIController->IsOpening());
});
