#include "game/dashboard/rewards/CreditCoin.h"

#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/device/AudioManager.h"

COMPONENT(CreditCoin);

void CreditCoin::AnimateCoin(float Delayed, Ref<SceneObject> Targets, std::function<void()> OnAnimationComplete) {
    Run(SetMove(Delayed, Targets, std::move(OnAnimationComplete)));
}

Task<> CreditCoin::SetMove(float delay, Ref<SceneObject> target, std::function<void()> done) {
    constexpr float FlightSeconds = 0.8625f;
    co_await RealSeconds(0.225);
    const Vector3 away = Object().WorldPosition() - target->WorldPosition();
    MoveBy(this, {-6 * away.x, 0.5f * away.y, 0}, 1.5f * Random::Between(0.55f, 0.6f), Ease::OutSine).After(delay).RealTime();
    FadeTo(Get<Image>(), 0, 0.2).After(delay + FlightSeconds - 0.2).RealTime();
    co_await MoveBy(this, {5 * away.x, -1.5f * away.y, 0}, FlightSeconds, Ease::OutSine).After(delay).RealTime();
    if (done) done();
    AudioManager::Instance->Play_CoinCollectFromTreasureBoxClip();
    Object().SetActive(false);
}
