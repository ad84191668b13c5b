#include "game/events/stamps/prizes/StampUnclaimedRewards.h"

#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/prizes/StampCollectionRewardAnimation.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerConfig.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

using Controller = StampCollectionEventController;

COMPONENT(StampUnclaimedRewards, ClaimPendingRewards);

static const Ref<Controller>& stamps = Controller::Instance;

// ---- What the stars buy ----

// As many of them as possible are spent, and the later chests of the list are preferred.
List<PackReward> Controller::GetBestPossibleChestRewards(int stars) const {
    if (stars < 0) throw std::invalid_argument("The stars are fewer than none");
    const List<StarRewardDetails>& chests = stampCollectionEvent->StarsReward;
    List<const StarRewardDetails*> lastBought(stars + 1, nullptr);  // by the total that it completes
    for (auto chest = chests.rbegin(); chest != chests.rend(); ++chest)
        for (int price = chest->StarsRequirement, total = price; price > 0 && total <= stars; total++)
            if (!lastBought[total] && (total == price || lastBought[total - price])) lastBought[total] = &*chest;

    int total = stars;
    while (total > 0 && !lastBought[total]) total--;
    List<PackReward> bought;
    for (; total > 0; total -= lastBought[total]->StarsRequirement)
        bought.Add(lastBought[total]->For(IsGrandCollectionRunning()));
    return bought;
}

static void Merge(List<Milestone>& merged, const PackReward& prize) {
    for (const Reward& part : prize.Contents()) {
        if (RewardHelper::IsRewardTypeStampEnvelope(part.Name)) continue;
        const std::string name = RewardHelper::IsRewardTypeCoin(part.Name) ? Constants::Rewards::COINS : part.Name;
        if (Milestone* same = merged.Find([&](const Milestone& one) { return one.MilestoneReward == name; }))
            same->MilestoneRewardQuantity += part.Quantity;
        else
            merged.Add({.MilestoneReward = name,
                        .MilestoneRewardType = prize.MilestoneRewardType,
                        .MilestoneRewardQuantity = part.Quantity});
    }
}

List<Milestone> Controller::GetPendingChestRewards() const try {
    List<Milestone> merged;
    if (!GetUserStampCollectionEventProgress()) return merged;
    for (const PackReward& chest : GetBestPossibleChestRewards(GetAvailableStars())) Merge(merged, chest);
    return merged;
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.GetPendingChestRewards");
    return {};
}

List<Milestone> Controller::GetListOfUnclaimedRewards() const {
    List<Milestone> merged = GetPendingChestRewards();
    const auto& packs = GetUserStampCollectionEventProgress()->CurrentCollectionProgress;
    for (const StampPackDetails& prize : stampCollectionEvent->Collections)
        if (packs.Find([&](const auto& pack) { return pack.PackId == prize.PackId && StampPackProgress::IsUnclaimed(pack); }))
            Merge(merged, prize.For(IsGrandCollectionRunning()));
    if (ShouldShowGrandPrizePopup()) Merge(merged, *GetCurrentCollectionCompletionReward());
    return merged;
}

void Controller::MarkUserHasClaimedRewards() {
    StampCollectionEventUserProgress& progress = *GetUserStampCollectionEventProgress();
    for (StampPackProgress& pack : progress.CurrentCollectionProgress) pack.IsPackRewardClaimed |= pack.IsPackComplete;
    progress.HasCollectedCollectionRewards |= progress.HasCompletedAllPacks;
    progress.StampStars = progress.PreviousStampStars = 0;
    progress.HasCollectedUnclaimedRewards = true;
}

void Controller::OpenUnclaimedRewardsPopup() {
    if (List<Milestone> rewards = GetListOfUnclaimedRewards(); !rewards.empty())
        return unclaimedRewards_->Open(std::move(rewards));
    MarkUserHasClaimedRewards();
    ServerConfig::Instance->SaveLocalData();
    ResetEvent();
}

// ---- The popup ----

static List<Reward> AsRewards(const List<Milestone>& milestones) {
    List<Reward> rewards;
    for (const Milestone& one : milestones) rewards.Add({one.MilestoneReward, one.MilestoneRewardQuantity});
    return rewards;
}

void StampUnclaimedRewards::Open(List<Milestone> rewards) {
    rewards_ = std::move(rewards);
    EventUnclaimedRewardsTitleText->SetText(
        StampScreens::Say(Localize::STAMP_UNCLAIMED_REWARDS_TITLE_TEXT, stamps->GetCurrentCollectionName()));
    StampAnalytics::Log(Constants::AnalyticsEvents::EVENT, Constants::AnalyticsConstants::Home::AUTO_GRANT_STAR, {},
                        stamps->GetAvailableStars());
    Extends::OpenPopup(EventUnclaimedRewardsPopup);
    shown_->Fill(AsRewards(rewards_), true);
    AudioManager::Instance->PlayRewardScreenOpenSound();
}

void StampUnclaimedRewards::ClaimPendingRewards() {
    if (!Closing::Pop(EventUnclaimedRewardsPopup)) return;
    Closing::Click();
    Extends::ClosePopup(EventUnclaimedRewardsPopup);
    Run(AnimateUnclaimedRewards());
}

Task<> StampUnclaimedRewards::AnimateUnclaimedRewards() {
    try {
        const RewardShowTime time;
        const std::string eventTag = EventAnalytics::TagOf(*stamps->GetStampCollectionEvent());
        const auto logClaim = [this, eventTag, start = StampAnalytics::GetCollectionEventStartDate(),
                               collected = stamps->GetCurrentCollectedStampsCount()](const Reward& reward) {
            const auto type =
                rewards_.Find([&](const Milestone& one) { return one.MilestoneReward == reward.Name; })->MilestoneRewardType;
            EventAnalytics::LogRewardClaimedEconomyStamp(eventTag, start,
                                                         {reward.Name, reward.Quantity, type, reward.Quantity, 1.0f}, collected);
        };
        const Payment paid = Pay(AsRewards(rewards_), [] { stamps->MarkUserHasClaimedRewards(); });
        stamps->ResetEvent();
        flying_->Fill(paid.Rewards(), true);
        co_await flying_->SendOff(paid, logClaim);
        co_await Seconds(2);
        flying_->Fill({}, true);
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionEventController.ClaimPendingRewards");
    }
}
