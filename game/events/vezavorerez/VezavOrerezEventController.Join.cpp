#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/experiments/LevelPacks.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

// The player joins while they read the invitation, so that its button seldom has to wait. Who closes it has joined all the same.

using namespace LeagueReport;
using enum SilentJoinState;
using ServerDataConfig::CurrentLevelIndex;
using ServerDataConfig::IsVezavOrerezRunning;

void VezavOrerezEventController::ReportJoin(const char* operation, const std::string& things) const {
    Failure(fmt::format("VezavOrerezEventController.{}", operation), things,
            fmt::format("silentState={},enterPending={},online={},klRunning={},currentLevel={}", NameOf(_silentJoinState),
                        Written(_enterPressedDuringInFlight), Written(NetworkData::IsInternetConnection()),
                        Written(IsVezavOrerezRunning()), CurrentLevelIndex()),
            CurrentLevelIndex());
}

// ---- The invitation ----

void VezavOrerezEventController::OnEventIconClick(std::string entryPoint) {
    if (DashboardAutoOpen::IsHomeBusy() || isJoinFlowInFlight) return;
    if (entryPoint.empty()) entryPoint = Constants::AnalyticsConstants::VezavOrerez::ENTRY_VEZAV_OREREZ_BUTTON;
    if (IsVezavOrerezRunning()) {
        Run(OpenLeaderboard(entryPoint));
    } else if (IsEventInRunnableWindow()) {
        TryStartSilentJoin();
        Run(ShowJoinPopup(entryPoint));
    }
}

// An invitation that can't be downloaded counts as accepted. One that could has brought the icon along, if that was missing.
Task<> VezavOrerezEventController::ShowJoinPopup(std::string entryPoint) {
    {
        const Hold inFlight(isJoinFlowInFlight);
        if (co_await UIController->OpenEventJoinPopup(entryPoint)) co_return co_await SpawnDoviDadedeEventIcon();
    }
    OnEventJoinButtonClick();
}

void VezavOrerezEventController::OnEventJoinButtonClick() {
    if (_silentJoinState == Succeeded) return ProceedAfterJoinSuccess();
    _enterPressedDuringInFlight = true;
    UIController->SetEventJoinPopupLoading(true);
    TryStartSilentJoin();
}

void VezavOrerezEventController::OnEventJoinCloseClick() {
    _enterPressedDuringInFlight = false;
    UIController->CloseEventJoinPopup(nullptr);
}

// ---- The request ----

void VezavOrerezEventController::TryStartSilentJoin() try {
    if (_silentJoinState == InProgress || _silentJoinState == Succeeded) return;
    if (vezavOrerezEvent && vezavOrerezEvent->HasUserJoinedEvent()) {
        _silentJoinState = Succeeded;
        if (std::exchange(_enterPressedDuringInFlight, false)) ProceedAfterJoinSuccess();
        return;
    }
    ResetEventEndProgress();
    Run(ResetEventEndUI());
    _silentJoinState = InProgress;
    LeaderboardService->JoinEventAsync([this](const VezavOrerezLeaderboardData& data) { OnSilentJoinSucceeded(data); },
                                       [this](const VezavOrerezApiError&) { OnSilentJoinFailed(); });
} catch (...) {
    ReportJoin("TryStartSilentJoin",
               Presences({{"service", LeaderboardService}, {"event", vezavOrerezEvent}, {"uiController", UIController}}));
    OnSilentJoinFailed();
}

void VezavOrerezEventController::OnSilentJoinSucceeded(const VezavOrerezLeaderboardData& data) try {
    _silentJoinPlayerCount = data.Players.Count();
    GetEvent()->JoinEvent(data.StartLevel, data.GetPlayerRank(), data.LeaderId, data.WeekId, data.GetLevelEndIndex());
    FailOfferExperimentHelper::ResetCooldownState();
    StartTimer();
    ApplyLeaderboardData(data);
    ExperimentHelper::DownloadAndUpdateVariableValues();  // the week's levels lie far from the player's own
    ShowStateOfProgress();
    _silentJoinState = Succeeded;
    if (std::exchange(_enterPressedDuringInFlight, false)) ProceedAfterJoinSuccess();
} catch (...) {
    Failure("VezavOrerezEventController.OnSilentJoinSucceeded",
            Presences({{"eventManager", EventManager::Instance},
                       {"klEvent", vezavOrerezEvent},
                       {"data", true},
                       {"players", true},
                       {"uiController", UIController},
                       {"dashboardUI", DashboardUI::Instance}}),
            fmt::format("silentState={},enterPending={},leaderId={},playerCount={},levelSetSize={},isCompleted={},online={}",
                        NameOf(_silentJoinState), Written(_enterPressedDuringInFlight), data.LeaderId, data.Players.Count(),
                        data.LevelSetSize, Written(data.IsCompleted), Written(NetworkData::IsInternetConnection())),
            data.Players.Count(), float(data.StartLevel));
    OnSilentJoinFailed();
}

void VezavOrerezEventController::OnSilentJoinFailed() {
    _silentJoinState = Failed;
    if (std::exchange(_enterPressedDuringInFlight, false)) OnJoinApiFailed();
}

// ---- What the player who pressed Join gets ----

// Its pack was asked for only with the server's answer. While it is on its way, the player watches it come.
static void OfferFirstRound() {
    const auto offer = [] { DashboardConfig::Instance->OnLevelButtonClick(false); };
    DashboardConfig& home = *DashboardConfig::Instance;
    home.CheckIsLevelDownloaded() ? offer() : home.ShowExceptionRaisePopup(offer, false, true);
}

void VezavOrerezEventController::ProceedAfterJoinSuccess() {
    _silentJoinState = Idle;
    VezavOrerezAnalytics::LogOptIn(VezavOrerezAnalytics::GetEocVersionIdFromController(),
                                   std::exchange(_silentJoinPlayerCount, 0));
    ShowStateOfProgress();
    UIController->SetEventJoinPopupLoading(false);
    UIController->CloseEventJoinPopup(OfferFirstRound);
}

void VezavOrerezEventController::OnJoinApiFailed() try {
    UIController->SetEventJoinPopupLoading(false);
    UIController->HideEventJoinPopup();
    UIController->ShowNoInternetPopupWithRetry([this] { Run(RetryJoin()); }, nullptr);
} catch (...) {
    ReportJoin(
        "OnJoinApiFailed",
        Presences({{"uiController", UIController}, {"service", LeaderboardService}, {"dashboardUI", DashboardUI::Instance}}));
}

Task<> VezavOrerezEventController::RetryJoin() {
    co_await UIController->OpenEventJoinPopup("");
    OnEventJoinButtonClick();
}
