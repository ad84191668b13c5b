#include "game/events/stamps/prizes/RedeemStarsChestAnimation.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/shared/RaisedCounters.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardTargets.h"
#include "game/rewards/TapPrompt.h"
#include "game/social/profile/BadgeReward.h"

using Chest = RedeemStarsChestAnimation;
using LocalizationData::GetLocalizedString;

COMPONENT(RedeemStarsChestAnimation);

namespace {

constexpr auto Screen = "StampCollection/Chest";
constexpr int AboveChest = 30;

}

Task<> Chest::OpenStarsChest(Payment paid, ChestType type) {
    const RewardShowTime time;
    const Ref<SceneObject> screen = Templates::Make(Screen);
    try {
        Chest& chest = *screen->Get<Chest>();
        chest.HeaderText->SetText(GetLocalizedString(Localize::REWARDS_BTN));
        co_await chest.ChestOpenSequence(paid.Rewards(), type, "");
        co_await chest.AddRewardCoins(paid);
    } catch (...) {
        AnalyticsSDK::LogException("AddRewardCoins");
    }
    SceneObject::Destroy(screen);
}

Task<> Chest::OpenGrandPrizeChest(List<Reward> rewards, ChestType type, std::string badgeId, std::string title) {
    const RewardShowTime time;
    const Ref<SceneObject> screen = Templates::Make(Screen);
    try {
        screen->Get<Chest>()->HeaderText->SetText(std::move(title));
        co_await screen->Get<Chest>()->ChestOpenSequence(std::move(rewards), type, std::move(badgeId));
    } catch (...) {
        AnalyticsSDK::LogException("GetRewardsData");
    }
    SceneObject::Destroy(screen);
}

Task<> Chest::PlayTreasureBoxSound() {
    AudioManager::Instance->Play_TreasureBoxClip();
    co_await Seconds(1.2);
    AudioManager::Instance->Play_TreasureBoxOpenClip();
}

// Until the player's tap
Task<> Chest::ChestOpenSequence(List<Reward> rewards, ChestType type, std::string badgeId) {
    const List<std::string> parts = Constants::Resources::Images::StampCollection::GetChestImagesPath(type);
    for (int i = 0; i < ChestPartsImages.Count(); i++) ChestPartsImages[i]->SetSprite(parts[i]);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    Run(PlayTreasureBoxSound());
    co_await Seconds(0.5);
    co_await RealSeconds(0.25);
    AudioManager::Instance->OnButtonClick();

    RewardClone = ChestArc::Fill(*RadialLayout, rewards);
    const Ref<BadgeReward> badge =
        badgeId.empty() ? nullptr : Templates::Make("Social/BadgeReward", RadialLayout)->Get<BadgeReward>();
    if (badge) {
        badge->Init(badgeId);
        badge->Object().SetPlace(RewardClone.Count() / 2);
        badge->Rewards->SetScale(0);
    }
    ChestArc::Spread(*RadialLayout);

    TreasureBox->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(0.35);
    const Vector3 chest = TreasureBox->Object().WorldPosition();
    ChestArc::JumpOut(RewardClone, chest);
    if (badge) {
        badge->Rewards->SetWorldPosition(chest);
        badge->Move();
    }
    co_await Seconds(0.3);
    co_await Prompt->Ask(GetLocalizedString(Localize::TAP_TO_CLAIM));
}

Task<> Chest::AddRewardCoins(Payment paid) {
    ChestArc::ShrinkCoins(RewardClone);
    co_await Seconds(0.125);
    Panel->SetActive(false);
    const bool hasLives = paid.Rewards().Find([](const Reward& one) { return one.Name == Constants::Rewards::INFINITE_LIFE; });
    RaisedCounters counters(AboveChest);
    if (paid.Coins() > 0) counters.Raise(RewardTargets::OfScene().Coins);
    if (hasLives) counters.Raise(RewardTargets::OfScene().LivesHUD);
    co_await ChestArc::SendOff(paid, RewardClone);
}
