#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/areas/AreaManager.h"
#include "game/events/EventManager.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezButtonController.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"
#include "game/experiments/LevelPacks.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"

using namespace LeagueReport;
using ServerDataConfig::CurrentLevelIndex;
using ServerDataConfig::IsVezavOrerezRunning;

static constexpr double AreaCompletedLogicDelay = 1.75;

// ---- The icon takes the place of the castle's tasks ----

void VezavOrerezEventController::OnCreate() {
    Instance = this;
    LeaderboardService->OnLeaderboardAutoRefreshed.Add(this, &VezavOrerezEventController::ApplyLeaderboardData);
    AreaManager::OnAreaCompleted.Add(this, &VezavOrerezEventController::OnAreaCompleted);
}

void VezavOrerezEventController::OnStart() { Run(WaitUntilResolved()); }

// Only those whose level is high enough have to wait for the league's download.
Task<> VezavOrerezEventController::WaitUntilResolved() {
    if (!IsUserEligibleForEventByData()) co_await DownloadGate::UntilResolved();
    if (!IsUserEligibleForEventByData()) co_return;
    UIController->SetDashboardMode(false);
    _dashboardInputBlockedByKl.Set(true);
    co_await DownloadGate::UntilResolved(Constants::Event::VezavOrerez::AddressableLabel);
    co_await ApplyResolvedEventUI();
    _dashboardInputBlockedByKl.Set(false);
}

Task<> VezavOrerezEventController::ApplyResolvedEventUI() try {
    if (!IsEventEnabledForUser()) co_return UIController->SetDashboardMode(true);
    StartTimer();
    FetchLeaderboardOnDashboardLoad();
    ExperimentHelper::DownloadAndUpdateVariableValues();  // only now is it known that the next level is the league's
    co_await SpawnDoviDadedeEventIcon();
} catch (...) {
    Failure("VezavOrerezEventController.ApplyResolvedEventUI",
            Presences({{"eventManager", EventManager::Instance},
                       {"vezavOrerezEvent", vezavOrerezEvent},
                       {"uiController", UIController},
                       {"service", LeaderboardService}}),
            fmt::format("hasJoined={},online={},currentLevel={}", Written(IsVezavOrerezRunning()),
                        Written(NetworkData::IsInternetConnection()), CurrentLevelIndex()),
            CurrentLevelIndex());
    UIController->SetDashboardMode(true);
}

Task<> VezavOrerezEventController::SpawnDoviDadedeEventIcon() {
    _dashboardInputBlockedByKl.Set(true);
    co_await UIController->SpawnEventIconButton();
    _dashboardInputBlockedByKl.Set(false);
    ShowStateOfProgress();
}

void VezavOrerezEventController::ShowStateOfProgress() {
    using enum VezavOrerezButtonState;
    UIController->UpdateDoviDadedeButtonState(IsVezavOrerezRunning() ? EVENT_IN_PROGRESS : EVENT_NOT_JOINED);
    UIController->RefreshDashboardLevelHeader();
}

void VezavOrerezEventController::OnAreaCompleted() {
    _areaCompletedRoutine.Stop();
    _areaCompletedRoutine = Run(OnAreaCompletedDelayed());
}

Task<> VezavOrerezEventController::OnAreaCompletedDelayed() {
    co_await Seconds(AreaCompletedLogicDelay);
    UIController->RefreshDashboardLevelHeader();
    if (!IsEventEnabledForUser()) co_return UIController->SetDashboardMode(true);
    StartTimer();
    Run(SpawnDoviDadedeEventIcon());
}

// ---- The standings ----

Task<> VezavOrerezEventController::OpenLeaderboard(std::string entryPoint) {
    if (ProcessConfig::Instance->IsPopupProcessing) co_return;
    if (!NetworkData::IsInternetConnection())
        co_return UIController->ShowNoInternetPopupWithRetry([this, entryPoint] { Run(OpenLeaderboard(entryPoint)); }, nullptr);
    if (co_await UIController->OpenLeaderboardPopup(entryPoint, Constants::AnalyticsConstants::VezavOrerez::PREV_HOME))
        FetchLeaderboard([this](const VezavOrerezApiError&) { UIController->OnLeaderboardFetchFailed(); });
}

void VezavOrerezEventController::OnLeaderboardPopupCloseClick() { UIController->CloseLeaderboardPopup(); }

void VezavOrerezEventController::FetchLeaderboardOnDashboardLoad() {
    if (vezavOrerezEvent && vezavOrerezEvent->HasUserJoinedEvent()) FetchLeaderboard(nullptr);
}

void VezavOrerezEventController::FetchLeaderboard(std::function<void(const VezavOrerezApiError&)> onFail,
                                                  std::function<void()> onApplied) {
    const auto progress = GetUserEventProgress();
    const auto apply = [this, onApplied](const VezavOrerezLeaderboardData& data) {
        ApplyLeaderboardData(data);
        if (onApplied) onApplied();
    };
    LeaderboardService->FetchLeaderboardAsync(progress ? progress->LeaderboardId : "", apply, std::move(onFail));
}

void VezavOrerezEventController::ApplyLeaderboardData(const VezavOrerezLeaderboardData& data) {
    const auto progress = GetUserEventProgress();
    // A late answer about a week that is claimed would give the next one its shields, and end it.
    if (progress && progress->LeaderboardId != data.LeaderId) return;
    try {
        if (const int rank = data.GetPlayerRank(); progress && rank > 0) {
            progress->CurrentRank = rank;
            progress->ShieldCount = std::max(progress->ShieldCount, data.Players[rank - 1].Shields);
            ServerConfig::Instance->SaveLocalData();
        }
        if (data.IsCompleted && progress && progress->HasUserJoined && !progress->IsCompleted) HandleCycleEndTransition();
        OnDataRefreshed(data);
    } catch (...) {
        const VezavOrerezEventUserProgress& known = progress ? *progress : VezavOrerezEventUserProgress();
        Failure("VezavOrerezEventController.ApplyLeaderboardData",
                Presences({{"data", true}, {"players", true}, {"progress", progress}, {"serverConfig", ServerConfig::Instance}}),
                fmt::format("playerCount={},leaderId={},currentRank={},lastSeenRank={},shields={}", data.Players.Count(),
                            data.LeaderId, known.CurrentRank, known.LastSeenRank, known.ShieldCount),
                data.Players.Count());
    }
}

// ---- The countdown ----

bool VezavOrerezEventController::IsEventTimerCompleted() { return GetEvent() && !IsEventInRunnableWindow(); }

std::string VezavOrerezEventController::GetEventTimeLeftLiteral() try {
    if (!GetEvent()) return EventTimer::FinishedText();
    const std::string left = Extensions::FormatTimeSpan(vezavOrerezEvent->RemainingPlayableEventTime());
    return left == Extensions::FormatTimeSpan(TimeSpan()) ? EventTimer::FinishedText() : left;
} catch (...) {
    Failure("VezavOrerezEventController.GetEventTimeLeftLiteral", Presences({{"event", vezavOrerezEvent}}));
    return "";
}

void VezavOrerezEventController::StartTimer() try {
    if (IsEventTimerCompleted()) return FinishTimer();
    if (!std::exchange(isEventTimerOn, true)) UnbiasedTime::OnTimeUpdate.Add(this, &VezavOrerezEventController::OnTimeUpdate);
    OnTimerUpdate(true, GetEventTimeLeftLiteral());
} catch (...) {
    Failure("DoviDadedeEventController.StartTimer");
    StopTimer();
}

void VezavOrerezEventController::OnTimeUpdate() try {
    if (!IsEventTimerCompleted()) return OnTimerUpdate(true, GetEventTimeLeftLiteral());
    FinishTimer();
    if (!IsVezavOrerezRunning()) UIController->RemoveEventIconAndShowAreaButton();
} catch (...) {
    Failure("DoviDadedeEventController.OnTimeUpdate");
    StopTimer();
}

void VezavOrerezEventController::StopTimer() {
    isEventTimerOn = false;
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
}

void VezavOrerezEventController::FinishTimer() {
    StopTimer();
    OnTimerUpdate(false, EventTimer::FinishedText());
}
