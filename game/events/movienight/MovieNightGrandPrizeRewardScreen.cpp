#include "game/events/movienight/MovieNightGrandPrizeRewardScreen.h"

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/device/AudioManager.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"

COMPONENT(MovieNightGrandPrizeRewardScreen);

Task<> MovieNightGrandPrizeRewardScreen::Show(Payment paid) {
    const Ref<SceneObject> screen = Templates::Make("Popups/MovieNight/MovieNightGrandPrize");
    if (!screen) co_return;
    co_await screen->Get<MovieNightGrandPrizeRewardScreen>()->Present(paid);
    SceneObject::Destroy(screen);
}

Task<> MovieNightGrandPrizeRewardScreen::Present(Payment paid) {
    FadeTo(GrandPrizeRewardShowScreen, 1, 0.2).From(0);
    AudioManager::Instance->PlayKingTrumpetSound();
    float delay = 0.25f;
    for (const Reward& reward : paid.Rewards()) {
        const Ref<RewardCell> cell = RewardCell::Make(reward, Cells, RewardCell::Label::OneUnit, 200);
        cell->Object().SetScale(0);
        ScaleTo(cell, 1, 0.3, Ease::OutBack).After(delay += 0.12f);
    }
    co_await Seconds(delay + 0.3f);

    co_await Prompt->Ask(LocalizationData::GetLocalizedString(Localize::TAP_TO_COLLECT));
    FadeTo(GrandPrizeRewardShowScreen, 0, 0.2);
    co_await AnimateRewardsToHUD(paid, Cells, 0.5f);
}
