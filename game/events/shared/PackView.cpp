#include "game/events/shared/PackView.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/HapticManager.h"
#include "game/events/shared/EventPack.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/RewardCell.h"

void PackView::ShowIcons(const Refs<Image>& slots, const List<Reward>& rewards, int first, int count) {
    for (int slot = 0; const Ref<Image>& icon : slots) {
        const bool isUsed = slot < count && rewards.Has(first + slot);
        icon->Object().SetActive(isUsed);
        if (isUsed) icon->SetSprite(RewardHelper::IconOf(rewards[first + slot].Name));
        ++slot;
    }
}

void PackView::SetupRewardImageAndText(const EventPack& pack) {
    constexpr auto label = RewardCell::Label::Minutes;
    const bool isBundle = pack.IsBundle(), isChest = !isBundle && pack.IsChest();
    BundleRewards->SetActive(isBundle);
    ChestImage->Object().SetActive(isChest);
    SingleRewards->Object().SetActive(!isBundle && !isChest);

    const List<Reward> rewards = pack.Rewards();
    if (isChest) return ChestImage->SetSprite(ImageHelper::GetImageForStoreReward(pack.MilestoneReward));
    if (!isBundle) return SingleRewards->Init(rewards[0].Name, rewards[0].Quantity, label);
    for (int slot = 0; const Ref<RewardCell>& cell : BundleCells) {
        cell->Object().SetActive(rewards.Has(slot));
        if (rewards.Has(slot)) cell->Init(rewards[slot].Name, rewards[slot].Quantity, label);
        ++slot;
    }
}

void PackView::ShowLock(bool isShown) {
    Lock->SetActive(isShown);
    LockAnimator->Reset();
    const std::string look = isShown ? "other" : "go";
    ButtonFace->SetSprite("kit/button_" + look);
    ButtonText->SetStyle("button " + look);
}

void PackView::RattleLock() {
    if (!Lock->IsActive()) return;
    LockAnimator->Play(Constants::ANIMATIONS::LOCK_VIBRATING, 0);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}
