#include "game/events/stamps/prizes/StampCollectionCompletionReward.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/PackReward.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/prizes/RedeemStarsChestAnimation.h"
#include "game/events/stamps/prizes/StampCollectionRewardAnimation.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/ProfileHelper.h"

using Completion = StampCollectionCompletionReward;
using Progress = StampCollectionEventUserProgress;
using StampScreens::Say;

COMPONENT(StampCollectionCompletionReward, OnBadgeContinueClick);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

static PackReward Prize() {
    const PackReward* prize = stamps->GetCurrentCollectionCompletionReward();
    if (!prize) throw std::logic_error("No stamp collection runs");
    return *prize;
}

// ---- The record ----

static List<Reward> GetListOfGrandPrizeRewards(const PackReward& prize) {
    List<Reward> rewards = prize.Contents();
    for (Reward& reward : rewards)
        if (RewardHelper::IsRewardTypeCoin(reward.Name)) reward.Name = Constants::Rewards::COINS;
    return rewards;
}

// It is worn at once, and never expires.
static void AddBadgeToProfileCollection(const std::string& badgeId, const Progress& progress) {
    UserProfileInfo& profile = *ServerDataConfig::GetCurrentUserProfileInfo();
    profile.PremiumBadgesCollected.Add({{badgeId, DateTime::Max.ToUtc().ToText(Constants::Time::Format::DATE_TIME)}});
    profile.BadgeID = badgeId;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::REWARD_GRANTED,
                                   {.kingdom = Constants::AnalyticsConstants::Home::BADGE_GRANTED,
                                    .phylum = Constants::Event::StampCollection::Id,
                                    .order = EventAnalytics::GetCollectionCycleInfo(),
                                    .family = progress.EventEndTimeInUTCString});
}

static void BeginGrandCollection(Progress& progress) {
    progress.IsGrandCollectionRunning = true;
    progress.HasCompletedAllPacks = progress.HasCollectedCollectionRewards = progress.HasSeenEventStartPopup = false;
    progress.CurrentCompletedPacks = progress.CurrentCollectedStamps = 0;
    progress.PreviousStampStars = std::exchange(progress.StampStars, 0);
    progress.CurrentCollectionProgress.clear();
    stamps->SetPacksInUserProgress();
}

static void UpdateUserData(bool startsGrandCollection) {
    Progress& progress = *stamps->GetUserStampCollectionEventProgress();
    progress.HasCollectedCollectionRewards = true;
    AddBadgeToProfileCollection(stamps->GetCurrentCollectionBadgeId(), progress);
    StampAnalytics::LogEventEnd(false);
    startsGrandCollection ? BeginGrandCollection(progress) : stamps->OnCompletingAllStamps();
}

// ---- The show ----

Task<> Completion::Present() {
    bool hasGrandCollectionBegun = false;
    try {
        const RewardShowTime time;
        co_await ShowPrize();
        hasGrandCollectionBegun = co_await PayPrize();
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionCompletionReward.ShowGrandPrizePopup");
        stamps->HasPrizeFailed = true;
        badgeRewardPopup->SetActive(false);
    }
    EventManager::Instance->VerifyRunningEvents();
    if (hasGrandCollectionBegun) stamps->OpenStampCollectionEventStartPopup();
}

// Until the player goes on from the badge
Task<> Completion::ShowPrize() {
    using Chest = RedeemStarsChestAnimation::ChestType;
    const std::string name = stamps->GetCurrentCollectionName(), badgeId = stamps->GetCurrentCollectionBadgeId();
    co_await RedeemStarsChestAnimation::OpenGrandPrizeChest(
        Prize().Contents(), stamps->IsGrandCollectionRunning() ? Chest::GRAND_COLLECTION : Chest::COLLECTION, badgeId,
        Say(Localize::TEXT_REWARDSCREENTITLE_COLLECTION, name));
    badgeScreenTitle->SetText(Say(Localize::TEXT_BADGESCREENTITLE_COLLECTION, name));
    badgeName_->SetText(stamps->GetCurrentCollectionBadgeName());
    for (const Ref<Image>& image : {badgeImage, badgeImageToAnimate}) image->SetSprite(ProfileHelper::GetBadgeSprite(badgeId));
    badgeRewardPopup->SetActive(true);
    AudioManager::Instance->PlayKingTrumpetSound();
    const TapWanted asking;
    co_await Until([this] { return !badgeRewardPopup->IsActive(); });
}

void Completion::OnBadgeContinueClick() {
    Closing::Click();
    badgeRewardPopup->SetActive(false);
}

Task<bool> Completion::PayPrize() {
    const PackReward prize = Prize();
    const bool canStart = stamps->CanStartGrandCollection();
    const Payment paid = Pay(GetListOfGrandPrizeRewards(prize), [canStart] { UpdateUserData(canStart); });
    co_await FlyBadge();
    co_await stampCollectionReward->ShowRewardsAnimation(paid);
    StampAnalytics::LogRewardsClaimed(paid.Rewards(), prize.MilestoneRewardType);
    co_return canStart;
}

Task<> Completion::FlyBadge() {
    SceneObject& badge = badgeImageToAnimate->Object();
    badge.SetWorldPosition(badgeImage->Object().WorldPosition());
    badge.SetScale(1);
    badge.SetActive(true);
    ScaleTo(badge, 0.22f, 0.25).After(0.15);
    co_await MoveTo(badge, InWorld(badgeTarget->WorldPosition()), 0.4, Ease::InBack);
    RewardController::Sparkle("StarExplosion", badgeTarget->WorldPosition());
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    EventDelegatesManager::PublishProfileUpdate();
    badge.SetActive(false);
}
