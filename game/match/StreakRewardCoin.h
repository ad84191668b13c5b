#pragma once

#include <functional>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/scene/Component.h"

class Image;

// A coin that flies between the streak meter and the wallet.
class StreakRewardCoin : public Component {
public:
    static constexpr float DefaultPeakScaleMultiplier = 2.55f;
    static constexpr bool DefaultWantToFade = true;

    Ref<SceneObject> TrailParticle = InScene("TrailParticle");
    Ref<Image> coin_renderer = InScene("Coin"), coin_shadow_renderer = InScene("Shadow");

    void AnimateToWallet(float delay, Ref<SceneObject> targetParent, std::function<void()> onAnimationComplete, bool exactTarget,
                         float peakScaleMultiplier = DefaultPeakScaleMultiplier, bool wantToFade = DefaultWantToFade);
    void AnimateToStreak(float delay, Ref<SceneObject> targetParent, std::function<void()> onAnimationComplete);
    void StopSequence();

    // Places on the way, which bends to one side of the straight line and then to the other.
    static std::vector<Vector3> GetPoints(Vector3 start, Vector3 end, int segments, float downAmplitudeFactor,
                                          float upAmplitudeFactor, bool goDownFirst);

private:
    Task<> FlyToWallet(float delay, Ref<SceneObject> target, std::function<void()> done, bool exactTarget, float peakScale,
                       bool wantToFade);
    Task<> FlyToStreak(float delay, Ref<SceneObject> target, std::function<void()> done);

    Task<> Fly(float delay, Vector3 end, bool goDownFirst, std::function<void()> done);
    void FadeShadow(float delay);

    Running routine;
};
