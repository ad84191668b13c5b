#include "game/events/vezavorerez/VezavOrerezPopup.h"

#include "engine/motion/Animator.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardData.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/board/LeaderboardUserReward.h"
#include "game/social/board/LeaderboardUserRow.h"
#include "game/social/leaderboard/LeaderboardRow.h"
#include "game/social/profile/ProfileStatsPopup.h"

COMPONENT(VezavOrerezPopup, OnCloseButtonClick, OnClaimButtonClick, OnContinueButtonClick, CloseTooltipIfOpen);

using Progress = Shared<VezavOrerezEventUserProgress>;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int dummyVisibleFromRank = 7, RowsRevealedSlowly = 3;  // on each side of the player's

const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

List<Competitor> CompetitorsOf(const VezavOrerezLeaderboardData& data) {
    List<Competitor> competitors;
    for (const VezavOrerezLeaderboardPlayer& player : data.Players)
        competitors.Add({.Id = player.UId,
                         .Look = {player.AvatarId, player.FrameId, player.BadgeId, player.NameStyleId, player.UserName},
                         .ImageUrl = player.ImageUrl,
                         .Score = player.Shields});
    if (const int rank = data.GetPlayerRank(); rank > 0) competitors[rank - 1].IsCurrentUser = true;
    return competitors;
}

// The rank from which the player is seen to climb, if they are.
std::optional<int> ClimbStart(const VezavOrerezLeaderboardData& data, const Progress& progress) {
    const int rank = data.GetPlayerRank();
    if (data.IsCompleted || !progress || rank == 0) return {};
    const bool hasClimbed = progress->LastSeenRank > rank && progress->LastSeenRank <= data.Players.Count();
    return hasClimbed ? std::optional(progress->LastSeenRank) : std::nullopt;
}

void UpdateLastSeenRank(const Progress& progress) {
    if (!progress || std::exchange(progress->LastSeenRank, progress->CurrentRank) == progress->CurrentRank) return;
    league->UIController->UpdateEventIconUI();
    ServerConfig::Instance->SaveLocalData();
}

bool OnAvatarTap(const LeaderboardUserRow& row) {
    const auto event = EventManager::Instance->GetVezavOrerezEvent();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::Home::PROFILE_ICON,
                                    .phylum = event ? AnalyticsSDK::Text(event->Id) : std::nullopt,
                                    .analyticsClass = Words::VEZAV_OREREZ,
                                    .order = Words::Home::PLAYER,
                                    .value = row.userRank,
                                    .value2 = float(league->GetPlayerRank()),
                                    .value3 = row.user.Id});
    return row.user.IsCurrentUser || (event && event->CanViewOtherUserProfile);
}

// The league knows no statistics of the others.
void OpenCurrentUserProfile(const Competitor& competitor, const std::string& /*photo*/) {
    if (competitor.IsCurrentUser) ProfileStatsPopup::Instance->OpenProfileStatsPopup(false);
}

}

// ---- Coming and going ----

void VezavOrerezPopup::OnCreate() {
    board_->IsEligibleForReward = [](int rank) { return league->IsUserRewardEligible(rank); };
    board_->RewardsOf = [](int rank) { return league->GetLeaderboardReward(rank); };
    board_->OnAvatarTap = OnAvatarTap;
    board_->OnViewProfile = OpenCurrentUserProfile;
    board_->AreRanksExchangedLate = true;
}

void VezavOrerezPopup::OnEnable() {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->OnPopupOpenSound(0);
    ClearRows();
    ApplyCompletedStateUI(false);
    resultsRenderTime.reset();
    leaderboardViewLogged = false;
    loadingSpinner->SetActive(true);
}

void VezavOrerezPopup::OnDisable() {
    if (!Object().IsActive() && AudioManager::Instance) {
        ClearRows();
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        AudioManager::Instance->OnPopupCloseSound(0.1f);
    }
}

void VezavOrerezPopup::OnCloseButtonClick() {
    AudioManager::Instance->OnButtonClick();
    league->OnLeaderboardPopupCloseClick();
}

void VezavOrerezPopup::CloseTooltipIfOpen() { board_->CloseTooltipIfOpen(); }

// ---- The list ----

void VezavOrerezPopup::ClearRows() {
    populateRoutine.Stop();
    board_->Clear();
    noInternetPanel->SetActive(false);
    loadingSpinner->SetActive(false);
}

void VezavOrerezPopup::ShowFetchFailed() {
    ClearRows();
    noInternetPanel->SetActive(true);
}

void VezavOrerezPopup::FillData(const VezavOrerezLeaderboardData& data) {
    if (!IsOn()) return;
    ClearRows();
    populateRoutine = Run(PopulateRoutine(data));
}

Task<> VezavOrerezPopup::PopulateRoutine(VezavOrerezLeaderboardData data) {
    const Progress progress = league->GetUserEventProgress();
    const std::optional<int> climbStart = ClimbStart(data, progress);
    const int shownRank = climbStart.value_or(data.GetPlayerRank());
    board_->Fill(GroupBoard::WithOwnAt(CompetitorsOf(data), shownRank - 1), "VezavOrerezPopup.PopulateRoutine");
    if (shownRank > (data.IsCompleted ? LeaderboardRow::winners : dummyVisibleFromRank)) board_->ShowPinnedRow();
    ApplyCompletedStateUI(data.IsCompleted);
    if (data.Players.empty()) co_return;
    if (climbStart >= dummyVisibleFromRank) board_->PreScrollToCenter(shownRank - 1);
    if (!data.IsCompleted && !std::exchange(leaderboardViewLogged, true))
        VezavOrerezAnalytics::LogLeaderboardViewed(
            VezavOrerezAnalytics::GetEocVersionId(progress), progress ? progress->CurrentRank : 0,
            float(progress ? progress->ShieldCount : 0), previousScreen.empty() ? Words::VezavOrerez::PREV_HOME : previousScreen);
    co_await RevealRows();
    if (climbStart) co_await MoveUserRankUp(data.GetPlayerRank() - 1, shownRank - 1);
    UpdateLastSeenRank(progress);
}

Task<> VezavOrerezPopup::RevealRows() {
    const int focus = std::max(0, board_->currentUserIndex);
    for (int index = 0; index < board_->userRows.Count(); index++) {
        board_->userRows[index]->EnableRow();
        if (std::abs(index - focus) <= RowsRevealedSlowly) co_await Seconds(0.04);
    }
}

Task<> VezavOrerezPopup::MoveUserRankUp(int targetIndex, int currentIndex) try {
    co_await Seconds(0.25);
    AudioManager::Instance->PlayRankUpSound();
    knight_->Play("Cheers");
    co_await board_->MoveUserRankUp(targetIndex, currentIndex, Ease::Linear);
} catch (...) {
    AnalyticsSDK::LogException("VezavOrerezPopup.MoveUserRankUp");
}

// ---- The end of the week ----

int VezavOrerezPopup::FinalRank() const {
    const int known = league->GetPlayerRank();
    return known >= 1 ? known : board_->currentUserIndex + 1;
}

// There is no way out but to close the week: with its prize, or without one.
void VezavOrerezPopup::ApplyCompletedStateUI(bool isEventComplete) {
    const bool hasResult = isEventComplete && board_->currentUserIndex >= 0;
    const bool isClaimable = hasResult && league->IsUserRewardEligible(board_->currentUserIndex + 1);
    closeButton->SetActive(!isEventComplete);
    whileRunning_->SetActive(!isEventComplete);
    claimButton->SetActive(isClaimable);
    continueButton->SetActive(isEventComplete && !isClaimable);
    eventCompletedCard->Object().SetActive(hasResult);
    if (!hasResult) return;

    const Progress progress = league->GetUserEventProgress();
    eventCompletedCard->Initialize(FinalRank(), !isClaimable || (progress && progress->IsEventCompleted));
    if (resultsRenderTime) return;
    resultsRenderTime = Clock::RealNow();
    knight_->Play("Cheers");
    AudioManager::Instance->PlayKingTrumpetSound();
    VezavOrerezAnalytics::LogResultsViewed(VezavOrerezAnalytics::GetEocVersionId(progress), FinalRank(),
                                           float(progress ? progress->ShieldCount : 0));
}

void VezavOrerezPopup::OnClaimButtonClick() {
    AudioManager::Instance->OnButtonClick();
    const double secondsToClaim = Clock::RealNow() - resultsRenderTime.value_or(Clock::RealNow());
    league->OnClaimRewardClick(float(secondsToClaim), FinalRank(), eventCompletedCard->giftboxImage);
}

void VezavOrerezPopup::OnContinueButtonClick() {
    AudioManager::Instance->OnButtonClick();
    league->OnEventEndClaimButtonClick();
}
