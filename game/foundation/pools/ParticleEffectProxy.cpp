/*
 * Fires a pooled effect when the component is enabled and leaves its return to ParticlePoolHelper.
 * OnDisable notes whether the object itself or something above it was switched off, and ShouldFire
 * reads that at the next enable.
 */
#include "game/foundation/pools/ParticleEffectProxy.h"

#include <algorithm>

#include "engine/time/Clock.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/pools/ParticlePoolHelper.h"

COMPONENT(ParticleEffectProxy);

void ParticleEffectProxy::OnCreate() {
    // The own scale moves to the effect, or it would count twice: at scale 2, the effect gets 2
    // below an object of 1, not 4. An override that scales the effect itself leaves the object's
    // scale in place, so 2 and 1.5 give 3.
    const bool hasScaleOverride = std::ranges::any_of(
        overrides.Get(), [](const Json& entry) { return entry["of"].AsText().empty() && entry.Has("scale"); });
    if (hasScaleOverride) return;
    _cachedScale = Object().Scale();
    Object().SetScale(1);
}

bool ParticleEffectProxy::ShouldFire() {
    if (!std::exchange(_hasBeenEnabled, true)) return !skipFirstEnable && playOnFirstEnable;
    return fireOnParentEnable || _wasDirectlyDisabled;
}

void ParticleEffectProxy::OnEnable() try {
    if (!ShouldFire()) return;
    _wasDirectlyDisabled = false;
    if (poolKey->empty() || (_lastFireTime >= 0 && Clock::Now() - _lastFireTime < returnDelay)) return;
    _lastFireTime = Clock::Now();
    ParticlePoolHelper::PlayAndReturnParented(poolKey, Object(), returnDelay, sortingLayerName, sortingOrder,
                                              [this](SceneObject& effect) {
                                                  effect.SetScale(_cachedScale);
                                                  Apply(overrides, effect);
                                              });
} catch (...) {
    AnalyticsSDK::LogException("ParticleEffectProxy.OnEnable");
}

void ParticleEffectProxy::OnDisable() {
    _lastFireTime = -1;
    _wasDirectlyDisabled = !Object().IsActive();
}
