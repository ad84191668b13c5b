/*
 * Borrows one effect from the pool when the component is enabled, gives it scale, layer and
 * overrides, and starts it. Disabling hands it back through the deferred return. _activeParticle
 * is both the loan and the guard against taking a second one.
 */
#include "game/foundation/pools/LoopingParticleProxy.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/foundation/pools/ParticlePoolHelper.h"

COMPONENT(LoopingParticleProxy);

void LoopingParticleProxy::OnEnable() try {
    // The flag is set even when this call returns, so at most one enable is skipped. On a pooled
    // copy MarkPoolInstantiated has set it already, and the first real use plays.
    if (!std::exchange(_hasBeenEnabled, true) && (skipFirstEnable || !playOnFirstEnable)) return;
    if (!ObjectPoolManager::Instance || poolKey->empty() || _activeParticle || (acquireOnlyOnce && _hasAcquiredOnce)) return;
    _hasAcquiredOnce = true;
    _activeParticle = ObjectPoolManager::Instance->GetFromPool(poolKey, Object());
    if (!_activeParticle) return;
    _activeParticle->SetLocalPosition({});
    _activeParticle->SetScale(localScaleOverride);
    SetEffectLayer(*_activeParticle, sortingLayerName, sortingOrder);
    Apply(overrides, *_activeParticle);
    ParticlePoolHelper::PlayFromStart(*_activeParticle);
} catch (...) {
    AnalyticsSDK::LogException("LoopingParticleProxy.OnEnable");
}

// Its object is being switched off or destroyed, and the effect with it: it goes back when the frame ends.
void LoopingParticleProxy::GiveBack() try {
    // Emptied before anything else, so a second call finds nothing to give back.
    const Ref<SceneObject> effect = std::exchange(_activeParticle, nullptr);
    if (!effect) return;
    if (ObjectPoolManager::Instance)
        ObjectPoolManager::Instance->ReturnToPoolDeferred(poolKey, effect);
    else
        SceneObject::Destroy(effect);
} catch (...) {
    AnalyticsSDK::LogException("LoopingParticleProxy.OnDisable");
}
