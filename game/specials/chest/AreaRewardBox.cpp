#include "game/specials/chest/AreaRewardBox.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/match/StreakRewardCoin.h"
#include "game/match/StreakRewardManager.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"
#include "game/screens/Animating.h"

COMPONENT(AreaRewardBox);

using LocalizationData::GetLocalizedString;

void AreaRewardBox::PurchaseComplete(bool IsAutoCollectEnable, Rewards RewardData) {
    AreaRewardBox& box = *Templates::Make("Hud/AreaRewardBox")->Get<AreaRewardBox>();
    box.Run(box.Present(IsAutoCollectEnable, std::move(RewardData)));
}

Task<> AreaRewardBox::Present(bool IsAutoCollectEnable, Rewards rewards) {
    {
        const Animating busy;
        const Vector3 rest = TreasureBox->Object().LocalPosition();
        TreasureBox->Object().SetWorldPosition(StreakRewardManager::Instance->Rewards_Parent->WorldPosition());
        Jump(TreasureBox, InParent(rest), 300, 1, 0.5, Ease::Flash);
        co_await ScaleTo(TreasureBox, 1.5f, 0.5).From(0.65f);

        co_await (IsAutoCollectEnable ? AsTask(RealSeconds(0.25)) : AskForTap(GetLocalizedString(Localize::TAP_TO_OPEN)));
        co_await TapToOpen(std::move(rewards));
        co_await (IsAutoCollectEnable ? AsTask(Seconds(1)) : AskForTap(GetLocalizedString(Localize::TAP_TO_CONTINUE)));
        co_await TapToContinue();
    }
    SceneObject::Destroy(Object());
}

Task<> AreaRewardBox::AskForTap(std::string words) {
    TapText->SetText(std::move(words));
    ScaleTo(TapText->Object(), 1, 1, Ease::OutElastic).From(0.0f);
    TapOpenButton->Tap.Clear();
    TapOpenButton->Tap.Add(this, [this] { TapOpenButton->SetInteractable(false); });
    TapOpenButton->SetInteractable(true);
    co_await Until([this] { return !TapOpenButton->IsInteractable(); });
    Stop(&TapText->Object());
    ScaleTo(TapText->Object(), 0, 0.1);
}

Task<> AreaRewardBox::TapToOpen(Rewards rewards) {
    TreasureBox->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(0.35);
    std::ranges::stable_sort(rewards, {}, &FirebaseData::AreaRewards::SpecialID);
    for (const FirebaseData::AreaRewards& reward : rewards) {
        const Ref<SceneObject> cell = Templates::Make("kit/RewardIcon", RadialLayout->Object());
        cell->Find("Icon")->Get<Image>()->SetSprite(RewardHelper::IconOf(RewardKind::Of(reward.SpecialID).Name));
        cell->Find("Count")->Get<Text>()->SetText(std::to_string(reward.RewardsValues));
        if (reward.SpecialID == FirebaseData::SpecialPowers::Coins) coinCell_ = cell;
        ScaleTo(cell, 1.25f, 0.3, Ease::OutBack).From(0.0f);
    }
    const float count = rewards.Count();
    RadialLayout->SetAngles(0, count * 25, count < 2 ? 90 : count * 0.2f - count * 25 * 0.5f + 90);
    CountTo(this, 0, RadialLayout->Radius(), 0.3, [this](double radius) { RadialLayout->SetRadius(radius); });
    co_await Seconds(0.3);
}

Task<> AreaRewardBox::TapToContinue() {
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->Play_RewardClip();
    TreasureBox->Object().SetActive(false);
    TapOpenButton->Object().SetActive(false);
    for (SceneObject* cell : RadialLayout->Object().Children()) ScaleTo(cell, 0, 0.25);
    co_await Seconds(0.25);
    if (!coinCell_) co_return;

    for (int i = 0; i < Constants::Size::NUMBER_OF_COINS_AFTER_EXPLOSTION; i++) {
        const Ref<SceneObject> coin = Templates::Make("Hud/StreakRewardCoin", Object());
        coin->SetWorldPosition(coinCell_->WorldPosition());
        coin->Get<StreakRewardCoin>()->AnimateToWallet(i * 0.125f, RewardTargets::OfScene().CoinsTargets, nullptr, true);
    }
    co_await Seconds(1);
    AudioManager::Instance->Play_CoinAddedClip();
    co_await Seconds(1);
}
