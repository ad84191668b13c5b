#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/areas/AreaManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardHelper.h"

using namespace LeagueReport;
namespace Words = Constants::AnalyticsConstants::VezavOrerez;

static const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

ENLIST(PopupCatalogue, {PopupName::VEZAV_OREREZ_EVENT_COMPLETE, [] { return league && league->IsPendingEndOfCycleClaim(); },
                        [] { league->OpenEventEndLeaderboard(true); }});
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return league && league->IsResultAwaited(); });

// ---- The week is over ----

bool VezavOrerezEventController::IsCycleEndedForProgress() {
    const auto progress = GetUserEventProgress();
    return progress && progress->HasUserJoined && (progress->IsCompleted || IsEventTimerCompleted());
}

bool VezavOrerezEventController::IsPendingEndOfCycleClaim() {
    return IsCycleEndedForProgress() && (GetUserEventProgress()->IsCompleted || TimeManager::Instance->IsTimeReliable());
}

void VezavOrerezEventController::HandleCycleEndTransition() {
    GetUserEventProgress()->IsCompleted = true;
    ServerConfig::Instance->SaveLocalData();
    FinishTimer();
}

void VezavOrerezEventController::OpenEventEndLeaderboard(bool fromAutoOpenQueue) {
    const auto& queue = DashboardAutoOpen::Instance;
    if (_finalLeaderboardRoutine || (!fromAutoOpenQueue && queue && queue->CheckAnyEventPending())) return;
    _finalLeaderboardRoutine = Run(ShowFinalLeaderboard());
}

// No level can be played until the week is closed, so that mustn't depend on a download, or on a board that is gone.
Task<> VezavOrerezEventController::ShowFinalLeaderboard() {
    constexpr int NoRank = 0;
    const auto progress = GetUserEventProgress();
    const bool hasBoard = progress && !progress->LeaderboardId.empty();
    const bool isShown = GetEvent() && hasBoard && co_await UIController->OpenLeaderboardPopup("", "");
    if (!GetEvent()) co_return OfferToTryAgain();  // no event runs while the clock can't be trusted
    if (!hasBoard) co_return ClaimUnseen(NoRank);

    isResultAwaited_ = !isShown;
    const auto onFail = [this, isShown](const VezavOrerezApiError& error) {
        isResultAwaited_ = false;
        if (isShown && !UIController->CloseLeaderboardPopup()) return;  // the player didn't wait for it
        error.IsBoardLost() ? ClaimUnseen(NoRank) : OfferToTryAgain();
    };
    FetchLeaderboard(onFail, [this, isShown] {
        isResultAwaited_ = false;
        if (!isShown) ClaimUnseen(GetPlayerRank());
    });
}

void VezavOrerezEventController::OfferToTryAgain() {
    UIController->ShowNoInternetPopupWithRetry([this] { OpenEventEndLeaderboard(true); }, nullptr);
}

void VezavOrerezEventController::ClaimUnseen(int finalRank) {
    if (claimClicked) return;
    if (!IsPendingEndOfCycleClaim()) return;
    if (IsUserRewardEligible(finalRank)) UIController->TellOfPrize();
    OnClaimRewardClick(0, finalRank, nullptr);
}

// ---- The prize of a rank ----

static Shared<VezavOrerezReward> EntryOf(const VezavOrerezEvent& event, int rank) {
    return event.GetRewardsV2().Find([rank](const Shared<VezavOrerezReward>& entry) { return entry->Rank == rank; });
}

bool VezavOrerezEventController::IsUserRewardEligible(int rank) const {
    return vezavOrerezEvent && (EntryOf(*vezavOrerezEvent, rank) || !vezavOrerezEvent->ParticipationRewards.empty());
}

List<Reward> VezavOrerezEventController::GetLeaderboardReward(int rank) const {
    if (!vezavOrerezEvent) return {};
    const auto entry = EntryOf(*vezavOrerezEvent, rank);
    List<Reward> rewards;
    for (const VezavOrerezRewardItem& item : entry ? entry->Rewards : vezavOrerezEvent->ParticipationRewards)
        if (!item.RewardName.empty()) rewards.Add({item.RewardName, item.RewardValue});
    return rewards;
}

// ---- Claiming it ----

const char* VezavOrerezEventController::GetNextClaimDestination() const {
    const bool goesOn = vezavOrerezEvent && vezavOrerezEvent->GetEventUnlockLevel() != -1;
    return goesOn ? Words::DEST_VEZAV_OREREZ_START : Words::DEST_NEW_CONTENT_DASHBOARD;
}

void VezavOrerezEventController::OnClaimRewardClick(float secondsToClaim, int finalRank, Ref<Image> claimGiftboxFromPopup) {
    if (claimClicked || !IsCycleEndedForProgress()) return;
    VezavOrerezAnalytics::LogClaimRewards(VezavOrerezAnalytics::GetEocVersionIdFromController(), finalRank, secondsToClaim,
                                          GetNextClaimDestination());
    UIController->CloseTooltipIfOpen();
    Run(GiveLeaderboardReward(finalRank, claimGiftboxFromPopup));
}

// What can't be shown is paid all the same.
Task<> VezavOrerezEventController::GiveLeaderboardReward(int finalRank, Ref<Image> giftbox) {
    const Hold claiming(claimClicked);
    const List<Reward> rewards = GetLeaderboardReward(finalRank);
    const std::function<Payment()> claim = [this, rewards] { return OnRewardScreenTapClaimConfirmed(rewards); };
    co_await UIController->ShowEndOfCycleRewardScreen(rewards, giftbox, claim);
    try {
        if (IsCycleEndedForProgress()) claim();
    } catch (...) {
        Failure("VezavOrerezEventController.GrantRewardsImmediate");
    }
    UIController->CloseLeaderboardPopup();
    Run(ResetEventEndUI());
}

Payment VezavOrerezEventController::OnRewardScreenTapClaimConfirmed(const List<Reward>& rewards) {
    for (const auto& [name, value] : rewards) {
        const int balanceAfter = EventManager::GetRewardCurrentCount(name) + (RewardHelper::IsRewardTypeCoin(name) ? 0 : value);
        VezavOrerezAnalytics::LogRewardGranted(GetUserEventProgress(), name, value, balanceAfter);
    }
    return Pay(rewards, [this] { ResetEventEndProgress(); });
}

void VezavOrerezEventController::OnEventEndClaimButtonClick() {
    if (claimClicked || !IsPendingEndOfCycleClaim()) return;
    UIController->CloseLeaderboardPopup();
    ResetEventEndProgress();
    Run(ResetEventEndUI());
}

// ---- Ready for the next week ----

void VezavOrerezEventController::ResetEventEndProgress() {
    OneSave::Of([this] {
        if (const auto progress = GetUserEventProgress()) progress->ResetAfterClaim();
        LeaveRoundsBehind();
        FailOfferExperimentHelper::ResetCooldownState();
    });
    _silentJoinState = SilentJoinState::Idle;
}

static bool CanUserProgressToNewArea() {
    const auto& castle = AreaManager::Instance;
    return castle && ServerDataConfig::IsNextAreaAvailable(castle->CurrentArea) && ServerDataConfig::CanMoveToNextArea();
}

// The new week may have released levels and areas. The player may have joined it by the time that is known.
Task<> VezavOrerezEventController::ResetEventEndUI() try {
    if (const auto latest = co_await EventManager::Instance->RefreshVezavOrerezEventFromAbTest()) vezavOrerezEvent = latest;
    if (ServerDataConfig::IsVezavOrerezRunning() || IsUserEligibleForEvent()) co_return ShowStateOfProgress();
    UIController->RemoveEventIconAndShowAreaButton();
    UIController->ResolveAreaButtonContent(CanUserProgressToNewArea());
} catch (...) {
    const auto progress = GetUserEventProgress();
    Failure("VezavOrerezEventController.ResetEventEndProgressAndUI",
            Presences({{"uiController", UIController},
                       {"progress", progress},
                       {"serverConfig", ServerConfig::Instance},
                       {"event", vezavOrerezEvent}}),
            fmt::format("hasJoined={},currentLevel={}", Written(progress && progress->HasUserJoined),
                        ServerDataConfig::CurrentLevelIndex()),
            ServerDataConfig::CurrentLevelIndex());
}
