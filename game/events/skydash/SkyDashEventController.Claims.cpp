#include "game/events/skydash/SkyDashEventController.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/skydash/SkyDashEventPopup.h"
#include "game/events/skydash/SkyDashRewardScreen.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/OneSave.h"
#include "game/rewards/Payment.h"
#include "game/rewards/TapPrompt.h"

using Controller = SkyDashEventController;
namespace Rules = SkyDashRules;

static Payment PayAndLog(const SkyDashEvent& dash, const List<Milestone>& rewards, bool wereLeftOver,
                         const std::function<void()>& mark) {
    List<Reward> all;
    for (const Milestone& reward : rewards) all.Add({reward.MilestoneReward, reward.MilestoneRewardQuantity});
    const Payment paid = Pay(all, mark);
    for (const Milestone& reward : rewards)
        EventAnalytics::LogRewardClaimedEconomy(
            dash,
            {reward.MilestoneReward, reward.MilestoneRewardQuantity, reward.MilestoneRewardType,
             EventManager::GetRewardCurrentCount(reward.MilestoneReward), wereLeftOver ? 1.0f : 0.0f},
            reward.MilestoneOrder);
    return paid;
}

// ---- One pillar ----

void Controller::ShowSkyDashRewardScreen(const Milestone& milestone, std::function<void()> onComplete) {
    if (SkyDashEventPopup_) SkyDashEventPopup_->OnScollViewClicked();
    if (claim_) return onComplete();
    claim_ = Run(ClaimMilestone(milestone, std::move(onComplete)));
}

Task<> Controller::ClaimMilestone(Milestone milestone, std::function<void()> onComplete) {
    const auto callBack = [&] {
        if (onComplete) std::exchange(onComplete, nullptr)();
    };
    const Shared<SkyDashEvent> dash = skyDashEvent;
    const char* step = "SkyDashRewardScreen.ShowRewardScreen";
    List<Reward> handedOut;
    try {
        const List<Milestone> rewards = Rules::RewardsOf(*dash, milestone);
        SkyDashRewardScreen_->ShowRewardPopup(rewards);
        AudioManager::Instance->Play_TreasureBoxOpenClip();
        co_await SkyDashRewardScreen_->WaitForClaim();

        step = "SkyDashRewardScreen.OnClaimButtonClick";
        const RewardShowTime showing;
        const Payment paid = PayAndLog(*dash, rewards, false, [&] { Rules::MarkClaimed(*dash, milestone.MilestoneOrder); });
        handedOut = paid.Rewards();
        step = "SkyDashRewardScreen.AnimateRewards.Setup";
        co_await SkyDashRewardScreen_->AnimateRewards(paid, 0.5, callBack);
    } catch (...) {
        AnalyticsSDK::LogException(step);
    }
    if (SkyDashRewardScreen_) SkyDashRewardScreen_->Close();
    callBack();
    co_await StampCollectionRewardController::OpenEnvelopesAmong(handedOut);
}

// ---- All that is left, at the end of the run or before XL ----

bool Controller::ShouldShowEventEndPopup() const try {
    if (!skyDashEvent || !(IsEventTimerCompleted() || Rules::IsXLDue(*skyDashEvent))) return false;
    return !GetUserEventProgress()->HasCollectedUnclaimedRewards && GetNumberOfUnclaimedRewardMilestones() > 0;
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShouldShowEventEndPopup");
    return false;
}

List<Milestone> Controller::GetListOfUnclaimedRewards() const try { return Rules::UnclaimedRewards(*skyDashEvent); } catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.GetListOfUnclaimedRewards");
    return {};
}

void Controller::MarkUserHasClaimedRewards() { GetUserEventProgress()->MarkUserHasClaimedRewards(); }

// When the time for XL has run out meanwhile, the run rests with all claimed: marked as over, it would begin anew.
void Controller::SettleRun() {
    OneSave::Of([this] {
        if (IsEventTimerCompleted()) Rules::EndRun(*skyDashEvent);  // first: what is claimed too late finishes no XL run
        Rules::MarkAllFullOnesClaimed(*skyDashEvent);
        if (ShouldStartXLVersion()) Rules::MoveToXL(*skyDashEvent);
    });
}

Task<> Controller::OpenUnclaimedRewardsPopup() {
    if (!skyDashEvent) co_return;
    try {
        const List<Milestone> rewards = Rules::UnclaimedRewards(*skyDashEvent);
        if (!rewards.empty())
            co_await ClaimUnclaimedRewards(rewards);
        else if (IsEventTimerCompleted() || ShouldStartXLVersion())
            SettleRun();

        if (GetUserEventProgress()->ShouldShowXLFtue && !IsEventTimerCompleted()) co_return StartXLSequence();
        RefreshEventIconProgress();
    } catch (...) {
        AnalyticsSDK::LogException("SkyDashEventController.OpenUnclaimedRewardsPopup");
        if (EventUnclaimedRewardsPopup) EventUnclaimedRewardsPopup->Close();
    }
}

Task<> Controller::ClaimUnclaimedRewards(List<Milestone> rewards) {
    const Ref<SkyDashRewardScreen> popup = EventUnclaimedRewardsPopup;
    popup->SetTitle(fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::POPUP_SKYDASH_UNCLAIMED_REWARDS)),
                                IsXLVersionRunning() ? "<size=100><color=#FFCB00>XL</color></size> " : ""));
    popup->ShowRewardPopup(rewards);
    AnalyticsSDK::LogUIViewedEvent(*popup->SkyDashRewardPopup, {.phylum = Constants::AnalyticsConstants::Home::SKYDASH,
                                                                .value = popup->ItemPanel->ChildCount(),
                                                                .value2 = popup->TimedPanel->ChildCount()});
    co_await popup->WaitForClaim();
    List<Reward> handedOut;
    {
        const RewardShowTime showing;
        const Payment paid = PayAndLog(*skyDashEvent, rewards, true, [this] { SettleRun(); });
        handedOut = paid.Rewards();
        co_await popup->AnimateRewards(paid, 1);
        popup->Close();
    }
    co_await StampCollectionRewardController::OpenEnvelopesAmong(handedOut);
}
