#include "game/events/royalchallenge/LeaderboardController.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventAnalytics.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardConfig.h"
#include "game/events/royalchallenge/Popups.h"
#include "game/events/shared/EventTimer.h"
#include "game/foundation/constants/Animations.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/board/LeaderboardFinalReward.h"
#include "game/social/board/LeaderboardUserReward.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

COMPONENT(LeaderboardController, OnClickClaimButton);

// ---- In the home screen's queue ----

static bool IsPrizeWaiting() { return State().IsCompleted && !State().IsRewardCollected; }

static void OpenEntryReward() {
    const Ref<LeaderboardController>& board = LeaderboardController::Instance;
    if (!Controller::Instance || Controller::Instance->trophyCount < 1) return;
    board->Run(board->ShowLeaderboardStartReward());
}

// It may have been put off, and claimed through the icon meanwhile.
static void OpenFinishedBoard() {
    if (!Controller::HeldRoster() || !IsPrizeWaiting() || !Controller::Instance->GetVozudChallengeEvent()) return;
    LeaderboardController::Instance->OpenLeaderboardWithData(false, nullptr, true);
}

ENLIST(PopupCatalogue, {PopupName::LEADERBOARD_STARTED,
                        [] { return Controller::Instance && Controller::Instance->IsEntryRewardDue(); }, OpenEntryReward});
ENLIST(PopupCatalogue, {PopupName::LEADERBOARD_COMPLETE, [] { return DashboardAutoOpen::IsAfterLevel() && IsPrizeWaiting(); },
                        OpenFinishedBoard});

// ---- Paying ----

List<Reward> LeaderboardController::RewardsOf(const List<LeaderboardRewardItem>& items) {
    List<Reward> rewards;
    for (const LeaderboardRewardItem& item : items) rewards.Add({item.RewardName, item.RewardValue});
    return rewards;
}

Payment LeaderboardController::AddRewardToUserAccount(const List<LeaderboardRewardItem>& items,
                                                      const std::function<void()>& mark) {
    const Controller::Roster roster = Controller::HeldRoster();
    if (const Shared<VozudChallengeEvent> event = EventManager::Instance->GetVozudChallengeEvent())
        for (const LeaderboardRewardItem& item : items) {
            const int total =
                EventManager::GetRewardCurrentCount(item.RewardName) + (item.IsRewardTypeCoin() ? 0 : item.RewardValue);
            EventAnalytics::LogRewardClaimedEconomy(
                *event, {.rewardName = item.RewardName, .rewardCount = item.RewardValue, .totalCount = total, .addtionalInfo = 0},
                roster ? roster->currentPosition : 0);
        }
    return Pay(RewardsOf(items), mark);
}

// ---- For joining ----

Task<> LeaderboardController::ShowLeaderboardStartReward() {
    try {
        const Payment paid = Controller::Instance->TakeEntryReward();
        if (Controller::Instance->GetVozudChallengeEvent()->EntryReward.empty())
            AnalyticsSDK::LogException(std::runtime_error("0 entry reward"), "AnimateBoosterToTarget");
        if (!paid.Rewards().empty()) eventStartRewardScreen = co_await InstantiateLazyPopup(LeaderboardEntryReward::Path);
        if (eventStartRewardScreen) co_await eventStartRewardScreen->Get<LeaderboardEntryReward>()->Present(paid);
    } catch (...) {
        ReportFailure("ShowLeaderboardStartReward");
    }
    HideLeaderboardStartReward();
}

void LeaderboardController::HideLeaderboardStartReward() { SceneObject::Destroy(std::exchange(eventStartRewardScreen, nullptr)); }

// ---- For the final rank ----

static Payment Claim(const VozudChallengeEvent::Items& prize, int rank) {
    if (State().IsRewardCollected) return {};
    const Payment paid = LeaderboardController::AddRewardToUserAccount(prize, [rank] {
        State().IsRewardCollected = true;
        if (const Shared<IEventUserProgress> run = RunningProgress()) run->IsEventCompleted = true;
        if (Controller::IsUserRewardEligible(rank)) ServerDataConfig::GetCurrentUserProfileInfo()->LeaderboardWins++;
    });
    Controller::Instance->SetTimerText(EventTimer::FinishedText());
    Controller::Instance->RefreshLeaderboardIconRank();
    return paid;
}

Task<> LeaderboardController::OnClickClaimButton() {
    if (isPresentingPrize_ || std::exchange(claimClicked, true)) co_return;
    CloseTooltipIfOpen();
    try {
        co_await GiveLeaderboardReward();
    } catch (...) {
        ReportFailure("GiveLeaderboardReward");
    }
    if (State().IsRewardCollected) Controller::Instance->BeginNext();
    // A prize that can't be shown waits for the next time.
    if (IsOpen()) _popupMapper->CloseButton->SetActive(true);
}

Task<> LeaderboardController::GiveLeaderboardReward() {
    const Controller& challenge = *Controller::Instance;
    const int rank = Controller::GetVozudChallengeData()->currentPosition;
    const VozudChallengeEvent::Items prize = challenge.GetVozudChallengeEvent()->GetLeaderboardReward(rank);
    if (prize.empty()) {
        Claim(prize, rank);
        ClosePopupInHeirarchy(nullptr, false);
        co_return co_await closing_;
    }

    const Ref<SceneObject> screen = co_await InstantiateLazyPopup(LeaderboardFinalRewardMapper::Path);
    if (!screen) co_return;
    challenge.eventUI->TrophySheenAndSpinAnimator->Play(Constants::ANIMATIONS::LEADERBOARD_TROPHY_ICON_IDLE);
    challenge.eventUI->LBIconGreen->SetActive(false);
    const Hold presenting(isPresentingPrize_);
    Task<> show = screen->Get<LeaderboardFinalRewardMapper>()->Present({.Rewards = RewardsOf(prize),
                                                                        .GiftBox = _popupMapper->UserRewardData->giftboxImage,
                                                                        .Claim = [=] { return Claim(prize, rank); }});
    OnCloseLeaderboardClick();
    co_await std::move(show);
    SceneObject::Destroy(screen);
}
