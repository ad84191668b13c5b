#include "game/rewards/RewardController.h"
#include "game/rewards/Shows.h"

Running RewardController::CollectStar(std::function<void()> action) {
    return ShowCoins(PayLevelReward(), {.Count = 6, .FirstLanded = std::move(action)});
}

Running RewardController::CollectShield(std::function<void()> action, int /*count*/) { return CollectStar(std::move(action)); }

void RewardController::SkipLevelRewardAnimation() { GrantPendingReward(); }
