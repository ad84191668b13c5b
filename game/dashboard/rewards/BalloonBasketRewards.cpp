#include "game/dashboard/rewards/BalloonBasketRewards.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Popups.h"

namespace Animations = Constants::ANIMATIONS;

// The basket that was earned in the level just won floats in, opens, and is claimed with a tap.
class BalloonBasketRewards : public Component {
public:
    Task<> ShowBalloonBasketRewards();

private:
    Task<> ShowBalloonBasketEndRewardsIntroAnim();

    Ref<Animator> BalloonBasketRewardsObjectAnimator = InScene("Show");
    Ref<SceneObject> BalloonBasketRewardParentLayoutGroup = InScene("Cells");
    Ref<TapPrompt> BalloonBasketRewardsTapToClaimReward = InScene("Prompt");
    Setting<float> CellSide{"CellSide", 200};
};
COMPONENT(BalloonBasketRewards);

static Shared<UserLevelPlayData> LevelPlayData() {
    const auto& end = ServerDataConfig::Player().LevelEndProgressData;
    return end ? end->LevelPlayData : nullptr;
}

static bool IsBasketEarned() { return LevelPlayData() && LevelPlayData()->HasUserAchievedBalloonBasketReward; }

static List<Reward> RewardsOfWonLevel() {
    // A round of the league doesn't take the player to the next level.
    const int level = ServerDataConfig::IsVezavOrerezRunning() ? RewardController::GetLastLevelWonIndex()
                                                               : ServerDataConfig::CurrentLevelIndex() - 1;
    const auto basket = RewardHelper::GetPrizeBasketRewardsForCurrentLevel(level);
    return Reward::AllOf(basket.Reward, basket.Quantity);
}

static Payment AddPrizeBasketRewardsToUserAccount(const List<Reward>& rewards) {
    const Payment paid = Pay(rewards, [] {
        if (LevelPlayData()) LevelPlayData()->HasUserAchievedBalloonBasketReward = false;
    });
    for (const Reward& reward : rewards)
        RewardController::LogEarnEvent(reward.Name, reward.Quantity, Constants::AnalyticsConstants::Game::GIFT_BASKET,
                                       Constants::AnalyticsEvents::REWARD_GRANTED);
    return paid;
}

void PayUnclaimedBasket() {
    if (IsBasketEarned()) AddPrizeBasketRewardsToUserAccount(RewardsOfWonLevel());
}

Task<> BalloonBasketRewards::ShowBalloonBasketEndRewardsIntroAnim() {
    BalloonBasketRewardsObjectAnimator->Play(Animations::BALLOON_BASKET_REWARDS_INTRO);
    co_await Seconds(1);
    BalloonBasketRewardsObjectAnimator->Play(Animations::BALLOON_BASKET_REWARDS_OPEN);
    co_await Seconds(1.12);
    BalloonBasketRewardsObjectAnimator->Play(Animations::BALLOON_BASKET_REWARDS_IDLE);
}

Task<> BalloonBasketRewards::ShowBalloonBasketRewards() {
    const List<Reward> rewards = RewardsOfWonLevel();
    RewardCell::Fill(BalloonBasketRewardParentLayoutGroup, rewards, RewardCell::Label::Minutes, CellSide);
    {
        const RewardShowTime time;
        const Running opening = Extends::OpenPopup(Object());
        Running intro = Run(ShowBalloonBasketEndRewardsIntroAnim());
        co_await BalloonBasketRewardsTapToClaimReward->Ask(LocalizationData::GetLocalizedString(Localize::TAP_TO_CLAIM));

        const Payment paid = AddPrizeBasketRewardsToUserAccount(rewards);
        intro.Stop();
        BalloonBasketRewardsObjectAnimator->Play(Animations::BALLOON_BASKET_REWARDS_OUTRO);
        co_await Seconds(0.5);
        const Running flights = AnimateRewardsToHUD(paid, BalloonBasketRewardParentLayoutGroup);
        co_await opening;
        co_await Extends::ClosePopup(Object());
        co_await flights;
    }
    SceneObject::Destroy(Object());
}

ENLIST(PopupCatalogue, {PopupName::BALLOON_BASKET_REWARDS, IsBasketEarned, [] {
                            if (!IsBasketEarned()) return;
                            const Ref<SceneObject> screen = Templates::Make("Dashboard/BasketRewards");
                            RewardController::OfScene()->Run(screen->Get<BalloonBasketRewards>()->ShowBalloonBasketRewards());
                        }});
