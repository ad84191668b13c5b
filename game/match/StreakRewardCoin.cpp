#include "game/match/StreakRewardCoin.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/device/AudioManager.h"

COMPONENT(StreakRewardCoin);

static constexpr float FlightSeconds = 0.65f;

std::vector<Vector3> StreakRewardCoin::GetPoints(Vector3 start, Vector3 end, int segments, float downAmplitudeFactor,
                                                 float upAmplitudeFactor, bool goDownFirst) {
    constexpr float Pi = std::numbers::pi_v<float>;
    std::vector<Vector3> points;
    for (int i = 0; i < segments; i++) {
        const float t = float(i) / (segments - 1);
        const float side = std::sin((t - 0.5f) * Pi) * (goDownFirst ? 1 : -1);
        const float bend =
            std::sin(t * Pi) * side * std::abs(end.x - start.x) * (side < 0 ? downAmplitudeFactor : upAmplitudeFactor);
        points.push_back({start.x + (end.x - start.x) * t, start.y + (end.y - start.y) * t + bend, start.z});
    }
    return points;
}

Task<> StreakRewardCoin::Fly(float delay, Vector3 end, bool goDownFirst, std::function<void()> done) {
    const std::vector<Vector3> way = GetPoints(Object().WorldPosition(), end, 60, 0.05f, 0.05f, goDownFirst);
    co_await Seconds(delay);
    for (float elapsed = 0; elapsed < FlightSeconds; elapsed += Clock::Delta()) {
        Object().SetWorldPosition(way[size_t(elapsed / FlightSeconds * (way.size() - 1))]);
        co_await NextFrame();
    }
    Object().SetWorldPosition(way.back());
    AudioManager::Instance->Play_CoinCollectFromTreasureBoxClip();
    if (done) done();
}

void StreakRewardCoin::FadeShadow(float delay) {
    coin_shadow_renderer->SetColor(coin_renderer->Color());
    FadeTo(coin_shadow_renderer, 0, 0.1).After(delay * 0.25);
}

void StreakRewardCoin::AnimateToWallet(float delay, Ref<SceneObject> targetParent, std::function<void()> onAnimationComplete,
                                       bool exactTarget, float peakScaleMultiplier, bool wantToFade) {
    if (Object().IsActiveInScene())
        routine =
            Run(FlyToWallet(delay, targetParent, std::move(onAnimationComplete), exactTarget, peakScaleMultiplier, wantToFade));
}

Task<> StreakRewardCoin::FlyToWallet(float delay, Ref<SceneObject> target, std::function<void()> done, bool exactTarget,
                                     float peakScale, bool wantToFade) {
    const Vector3 scale = Object().Scale();
    Object().SetScale(scale * 1.2f);
    co_await RealSeconds(0.15);
    TrailParticle->SetActive(true);
    Stop(&Object());
    Vector3 end = target->WorldPosition();
    if (!exactTarget) end.y *= 1.15f;

    ScaleTo(Object(), scale * peakScale, 0.4).After(delay).Then([this, scale] { ScaleTo(Object(), scale, 0.4); });
    if (wantToFade) {
        FadeTo(coin_renderer, 0, 0.05).After(delay + FlightSeconds - 0.05).RealTime();
        FadeShadow(delay);
    }
    co_await Fly(delay, end, true, std::move(done));
}

void StreakRewardCoin::AnimateToStreak(float delay, Ref<SceneObject> targetParent, std::function<void()> onAnimationComplete) {
    if (!Object().IsActiveInScene()) return;
    Object().SetLocalPosition({0, 25, 0});
    routine = Run(FlyToStreak(delay, targetParent, std::move(onAnimationComplete)));
}

Task<> StreakRewardCoin::FlyToStreak(float delay, Ref<SceneObject> target, std::function<void()> done) {
    co_await RealSeconds(0.15);
    TrailParticle->SetActive(true);
    Stop(&Object());
    const Vector3 scale = Object().Scale();
    ScaleTo(Object(), scale * 1.5f, 0.3).After(delay).Then([this, scale] { ScaleTo(Object(), scale * 1.2f, 0.3); });
    FadeTo(coin_renderer, 0, 0.05).After(delay + FlightSeconds - 0.02).RealTime().Then([this] {
        SceneObject::Destroy(Object());
    });
    FadeShadow(delay);
    co_await Fly(delay, target->WorldPosition(), false, std::move(done));
}

void StreakRewardCoin::StopSequence() {
    Stop(&Object());
    Stop(coin_renderer);
    Stop(coin_shadow_renderer);
    routine.Stop();
}
