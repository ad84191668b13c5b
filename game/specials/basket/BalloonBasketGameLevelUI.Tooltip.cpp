#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardHelper.h"
#include "game/specials/basket/BalloonBasketRewardItem.h"
#include "game/specials/basket/EarnedBasket.h"

namespace Animations = Constants::ANIMATIONS;

// In rows of two. An odd one out stands in the first row, or in the last.
static void PopulateTooltipRewards(SceneObject& tooltip, const FirebaseData::PrizeBasketRewardsPerLevel& prizes,
                                   bool singleFirst) {
    const Ref<SceneObject> rows = tooltip.Find("Rows");
    const int count = std::min(prizes.Reward.Count(), prizes.Quantity.Count());
    const int shift = singleFirst ? count % 2 : 0;
    Ref<SceneObject> row;
    for (int i = 0; i < count; i++) {
        if (i == 0 || (i + shift) % 2 == 0) row = Templates::Make("Specials/BasketRewardRow", rows);
        Templates::Make("Specials/BasketReward", row)
            ->Get<BalloonBasketRewardItem>()
            ->SetupBalloonBasketRewardObject(prizes.Reward[i], prizes.Quantity[i]);
    }
}

// A frame knows of its touch only when the tasks that waited for it have had their turn.
static Task<> UntilTouched() {
    do co_await EndOfFrame();
    while (!Extensions::HasUserInteracted());
}

void BalloonBasketGameLevelUI::BalloonBasketTooltipSetup() {
    const auto prizes = RewardHelper::GetPrizeBasketRewardsForCurrentLevel(ServerDataConfig::CurrentLoadLevelIndex());
    PopulateTooltipRewards(*BalloonBasketTooltip, prizes, true);
    AddListenerToBalloonBasketTooltipOpenButton(BalloonBasketButton, BalloonBasketTooltip);

    if (!EarnedBasket::Instance) return;
    const Ref<SceneObject> icon = EarnedBasket::Instance->BalloonBasketHUDIcon;
    BalloonBasketAchievedIconButton = icon->Get<Button>();
    BalloonBasketAchievedIconButtonTooltip = icon->Find("BalloonBasketAchievedIconButtonTooltip");
    PopulateTooltipRewards(*BalloonBasketAchievedIconButtonTooltip, prizes, false);
    AddListenerToBalloonBasketTooltipOpenButton(BalloonBasketAchievedIconButton, BalloonBasketAchievedIconButtonTooltip);
}

void BalloonBasketGameLevelUI::AddListenerToBalloonBasketTooltipOpenButton(Ref<Button> button, Ref<SceneObject> tooltip) {
    button->Tap.Add(this, [this, button, tooltip] {
        AudioManager::Instance->OnButtonClick();
        Run(BalloonBasketTooltipOpen(tooltip, button));
    });
}

Task<> BalloonBasketGameLevelUI::BalloonBasketTooltipOpen(Ref<SceneObject> tooltip, Ref<Button> button) {
    button->SetInteractable(false);
    tooltip->SetActive(true);
    tooltip->Get<Animator>()->Play(Animations::TOOLTIP_OPEN);
    co_await Seconds(0.4);
    co_await Within(Constants::Time::BALLOON_BASKET_TOOLTIP_AUTO_CLOSE_DELAY, UntilTouched());
    if (tooltip->IsActive()) co_await BalloonBasketTooltipClose(tooltip, button);
}

Task<> BalloonBasketGameLevelUI::BalloonBasketTooltipClose(Ref<SceneObject> tooltip, Ref<Button> button) {
    tooltip->Get<Animator>()->Play(Animations::TOOLTIP_CLOSE);
    co_await Seconds(0.25);
    tooltip->SetActive(false);
    button->SetInteractable(true);
}
