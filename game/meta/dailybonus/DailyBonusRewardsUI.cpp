#include "game/meta/dailybonus/DailyBonusRewardsUI.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/data/Problem.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/remoteconfig/DailyBonus.h"
#include "game/rewards/RewardCell.h"

COMPONENT(DailyBonusRewardsUI, OnGiftClick, BonusRopeAnimation, BonusBreakRopeAnimation);

using FirebaseData::DailyBonus;
namespace Animations = Constants::ANIMATIONS;

bool DailyBonusRewardsUI::IsChestDay(const DailyBonus& dailyBonus) {
    return dailyBonus.streak % DailyBonusSystem::DaysInAWeek == 0;
}

static int GroupOf(const DailyBonus& dailyBonus) { return std::clamp(dailyBonus.rewards.Count(), 1, 3) - 1; }

void DailyBonusRewardsUI::Initialize(const DailyBonus& dailyBonus, bool isCollected, bool isCurrent) {
    dayText->SetText(fmt::format(fmt::runtime(Strings::Find("screen_text/daily_bonus_day_number")), dailyBonus.streak));
    DayPlate->SetActive(!isCurrent);
    todayText->SetActive(isCurrent);

    const int group = GroupOf(dailyBonus);
    Chest->SetActive(!isCollected && IsChestDay(dailyBonus));
    for (int i = 0; i < GiftGroups.Count(); i++) {
        GiftGroups[i]->SetActive(!isCollected && !IsChestDay(dailyBonus) && i == group);
        RewardGroups[i]->SetActive(isCollected && i == group);
    }
    for (SceneObject* gift : GiftGroups[group]->Children()) gift->SetActive(true);
    if (isCollected) ShowReceived(dailyBonus, *RewardGroups[group]);
    ShowTickAnimation(isCollected);
}

static void Report(const std::string& trouble) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "DailyBonusRewardsUI.Initialize",
                                                                                     .phylum = "Exception",
                                                                                     .analyticsClass = trouble,
                                                                                     .order = AnalyticsSDK::NowText()});
}

// What the player got then, even if the day holds something else by now.
void DailyBonusRewardsUI::ShowReceived(const DailyBonus& dailyBonus, const SceneObject& group) try {
    auto items = ServerDataConfig::GetStreakReward(dailyBonus.streak);
    if (!items) {
        Report(fmt::format("Streak reward not found for day {}", dailyBonus.streak));
        items.emplace();
        for (const auto& reward : dailyBonus.rewards) items->Add({reward.rewardName, reward.GetDisplayCount()});
    }
    for (int i = 0; i < group.ChildCount(); i++) {
        group.Child(i)->SetActive(items->Has(i));
        if (items->Has(i)) group.Child(i)->Get<RewardCell>()->Initialize((*items)[i].rewardName, (*items)[i].rewardValue);
    }
} catch (...) {
    Report(MessageOf());
}

List<Ref<SceneObject>> DailyBonusRewardsUI::GetGiftBoxes(const DailyBonus& dailyBonus) const {
    if (IsChestDay(dailyBonus)) return {Chest};
    const auto gifts = GiftGroups[GroupOf(dailyBonus)]->Children();
    return {gifts.rbegin(), gifts.rend()};
}

void DailyBonusRewardsUI::ShowRopeConnected() { ropeAnimator->Play(Animations::REWARD_IDLE); }

Task<> DailyBonusRewardsUI::RopeConnectingAnim() {
    ropeAnimator->Play(Animations::ROPE_CONNECT);
    co_await Seconds(2.75);
}

Task<> DailyBonusRewardsUI::RopeBreakAnim() {
    ropeAnimator->Play(Animations::ROPE_FALL);
    co_await Seconds(2.55);
}

void DailyBonusRewardsUI::GiftDropAnimation() { giftBoxAnimator->Play(Animations::GIFT_DROPS); }
void DailyBonusRewardsUI::GiftJumpAnimation() { giftBoxAnimator->Play(Animations::GIFT_JUMPS); }
void DailyBonusRewardsUI::GiftJumpWithCrossAnimation() { giftBoxAnimator->Play(Animations::GIFT_JUMPS_WITH_CROSS); }
void DailyBonusRewardsUI::RewardDisappearAnimation() { rewardAnimator->Play(Animations::REWARD_TICK); }
void DailyBonusRewardsUI::ShowTickAnimation(bool isCollected) {
    rewardAnimator->Play(isCollected ? Animations::REWARD_TICK_ENABLED : Animations::REWARD_TICK_DISABLED);
}

void DailyBonusRewardsUI::OnGiftClick() {
    // Not in the middle of a broken streak's show, nor for today's, which the button collects.
    const std::string& doing = giftBoxAnimator->Current();
    const bool isAtRest = doing == "Gift_Idle" || doing == Animations::GIFT_SHAKES;
    if (!isAtRest || todayText->IsActive()) return;
    giftBoxAnimator->Play(Animations::GIFT_SHAKES);
    AudioManager::Instance->Play_AreaLockButtonClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    comebackTextAnimator->Play(Animations::TEXT_SCALE);
}
