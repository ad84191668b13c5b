#include "game/rewards/RewardController.h"
#include "engine/data/Random.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/rewards/Shows.h"
#include "game/screens/Animating.h"

Task<> RewardController::CreditCoinAnimation(Payment paid, Ref<SceneObject> from) {
    const auto hasLanded = std::make_shared<bool>(false);
    const Running shower =
        ShowCoins(paid, {.From = from, .Count = Random::Range(7, 12), .FirstLanded = [hasLanded] { *hasLanded = true; }});
    co_await Until([&] { return *hasLanded || !shower; });
}

static Task<> ShowHarvest(Payment paid, Ref<SceneObject> from) {
    {
        const Animating busy;
        co_await Seconds(0.125);
        co_await ShowCoins(paid, {.From = from, .Count = Random::Range(5, 10)});
    }
}

Running RewardController::HarvestRewardCollect(const std::function<void()>& mark, Ref<SceneObject> from) {
    const Payment paid = Pay({{Constants::Rewards::COINS, FirebaseData::CoinHarvestData::HarvestCoins()}}, mark);
    return OfScene()->Run(ShowHarvest(paid, from));
}
