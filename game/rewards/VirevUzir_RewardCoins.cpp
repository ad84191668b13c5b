#include "game/rewards/VirevUzir_RewardCoins.h"

#include <cmath>
#include <numbers>

#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardTargets.h"

COMPONENT(VirevUzir_RewardCoins);

using Constants::PoolKeys::COINS;

static constexpr auto Template = "Rewards/Coin";
// Flights are tuned in paces of so many design units: from the middle of the screen to the counter takes 0.8 seconds.
static constexpr float Pace = 20;
static constexpr float BurstScale = 2;

Ref<VirevUzir_RewardCoins> VirevUzir_RewardCoins::Take(Vector3 place) {
    const Ref<SceneObject> sky = RewardController::OfScene();
    Ref<SceneObject> coin;
    if (const Ref<ObjectPoolManager>& pools = ObjectPoolManager::Instance) {
        pools->CreatePool(COINS, Templates::Find(Template), Constants::PoolSizes::COINS_INITIAL_SIZE,
                          Constants::PoolSizes::COINS_MAX_SIZE);
        coin = pools->GetFromPool(COINS, sky);
    }
    if (!coin) coin = Templates::Make(Template, sky);
    coin->SetWorldPosition(place);
    return coin->Get<VirevUzir_RewardCoins>();
}

void VirevUzir_RewardCoins::AddCoins(float SetDelayed, Ref<SceneObject> TargetParent, bool shouldExplode,
                                     std::function<void()> OnAnimationComplete) {
    Run(Fly(SetDelayed, TargetParent->WorldPosition(), shouldExplode, std::move(OnAnimationComplete)));
}

static void Land(Vector3 place) {
    AudioManager::Instance->Play_CoinCollectFromTreasureBoxClip();
    RewardController::Sparkle("CoinsParticle", place);
    const Ref<SceneObject> counter = RewardTargets::OfScene().Coins;
    if (!counter) return;
    Finish(counter);
    PunchScale(counter, {0.1f, 0.1f, 0.1f}, 0.15, 10, 1).RealTime();
}

Task<> VirevUzir_RewardCoins::Fly(float delay, Vector3 target, bool shouldExplode, std::function<void()> done) {
    if (shouldExplode) {
        const float angle = Random::Between(0.0f, 2 * std::numbers::pi_v<float>);
        const float far = BurstScale * Random::Between(30.0f, 50.0f);
        MoveBy(this, {far * std::cos(angle), far * std::sin(angle), 0}, 0.85, Ease::OutBack.With(5)).RealTime();
    } else {
        ScaleTo(this, 1, 0.15).From(0.0f).After(0.15 + delay).RealTime();
    }
    co_await RealSeconds(0.3);
    if (shouldExplode) Stop(&Object());
    TrailParticle->SetActive(true);

    // Two moves that add up to the way, and bend it because one ends before the other.
    const Vector3 away = Object().WorldPosition() - target;
    const float length = std::max(0.035f * std::hypot(away.x, away.y) / Pace, 0.4f);
    const float seconds = 0.575f * length;
    MoveBy(this, {-6 * away.x, 0.5f * away.y, 0}, 0.525f * length).After(delay).RealTime();
    FadeTo(CoinShadow, 0, 0.2).After(delay + seconds - 0.2).RealTime();
    co_await MoveBy(this, {5 * away.x, -1.5f * away.y, 0}, seconds).After(delay).RealTime();

    Land(target);
    co_await FadeTo(coin_renderer, 0, 0.1).RealTime();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    if (done) done();
    ReturnToPool();
}

void VirevUzir_RewardCoins::ReturnToPool() {
    StopAllBelow(Object());
    if (ObjectPoolManager::Instance)
        ObjectPoolManager::Instance->ReturnToPool(COINS, Object());
    else
        SceneObject::Destroy(Object());
}
