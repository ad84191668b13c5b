/*
 * Plays pooled effects and sees to their return. Each play takes an effect, places it and starts
 * it from the beginning; the timed ones then run a coroutine that waits and calls StopAndReturn.
 * The pool manager runs it for PlayAndReturnParented, the current level for both forms of
 * PlayAndReturn, and this decides what can cut the wait short.
 */
#include "game/foundation/pools/ParticlePoolHelper.h"

#include "engine/motion/Particles.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/foundation/pools/ParticleSystemOverrides.h"

namespace ParticlePoolHelper {

static Ref<SceneObject> Take(const std::string& poolKey, const Ref<SceneObject>& parent) {
    return ObjectPoolManager::Instance ? ObjectPoolManager::Instance->GetFromPool(poolKey, parent) : nullptr;
}

void PlayFromStart(const SceneObject& effect) {
    if (const Ref<Particles> particles = effect.GetBelow<Particles>()) {
        // Cleared first, so that no particles from before this start are left among the new ones.
        particles->StopAndClear();
        particles->Play();
    }
}

// Key and effect are taken by value, because the coroutine outlives the call that started it and
// references would dangle.
static Task<> ReturnToPoolAfterDelay(std::string poolKey, Ref<SceneObject> effect, float delay) {
    // An effect doesn't hang below its level, and would stay for good if that ended first.
    struct Borrowed {
        Ref<SceneObject> Effect;
        ~Borrowed() {
            if (Effect) SceneObject::Destroy(Effect);
        }
    } borrowed{effect};
    // If the coroutine is dropped during this wait, the destructor of `borrowed` destroys the
    // effect instead of returning it.
    co_await Seconds(delay);
    // Emptying `borrowed` hands the effect over; otherwise the destructor would destroy an object
    // that is already back in its pool.
    StopAndReturn(poolKey, std::exchange(borrowed.Effect, nullptr));
}

Ref<SceneObject> PlayAndReturnParented(const std::string& poolKey, Ref<SceneObject> parent, float returnDelay,
                                       const std::string& layer, int order,
                                       const std::function<void(SceneObject&)>& configureParticle) try {
    const Ref<SceneObject> effect = Take(poolKey, parent);
    if (!effect) return nullptr;
    effect->SetLocalPosition({});
    effect->SetAngles({});
    effect->SetScale(1);
    SetEffectLayer(*effect, layer, order);
    // Runs after the neutral scale and the layer are set, so it can replace them, and before the
    // start, so the first particles already follow it.
    if (configureParticle) configureParticle(*effect);
    PlayFromStart(*effect);
    // Take gave an effect, so the manager exists here.
    ObjectPoolManager::Instance->Run(ReturnToPoolAfterDelay(poolKey, effect, returnDelay));
    return effect;
} catch (...) {
    AnalyticsSDK::LogException("ParticlePoolHelper.PlayAndReturnParented");
    return nullptr;
}

static Ref<SceneObject> PlayAt(const std::string& poolKey, Vector3 position, const Ref<SceneObject>& parent) {
    const Ref<SceneObject> effect = Take(poolKey, parent);
    if (!effect) return nullptr;
    // With a parent, `position` is ignored.
    if (parent)
        effect->SetLocalPosition({});
    else
        effect->SetWorldPosition(position);
    PlayFromStart(*effect);
    return effect;
}

static void ReturnWithLevel(const std::string& poolKey, const Ref<SceneObject>& effect, float returnDelay) {
    // `effect` may be empty when PlayAt found none; then nothing is started.
    if (const Ref<Component> level = Level(); effect && level) level->Run(ReturnToPoolAfterDelay(poolKey, effect, returnDelay));
}

Ref<SceneObject> PlayAndReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent, float returnDelay) try {
    const Ref<SceneObject> effect = PlayAt(poolKey, position, parent);
    ReturnWithLevel(poolKey, effect, returnDelay);
    return effect;
} catch (...) {
    AnalyticsSDK::LogException("ParticlePoolHelper.PlayAndReturn");
    return nullptr;
}

Ref<SceneObject> PlayAndReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent, float returnDelay,
                               const std::string& colorGradient) try {
    const Ref<SceneObject> effect = Take(poolKey, parent);
    if (!effect) return nullptr;
    effect->SetWorldPosition(position);
    // A gradient that can't be parsed gives a default Curve, not the colours of the template.
    if (const Ref<Particles> particles = effect->GetBelow<Particles>())
        particles->colors = Curve::Parse(colorGradient).value_or(Curve());
    PlayFromStart(*effect);
    ReturnWithLevel(poolKey, effect, returnDelay);
    return effect;
} catch (...) {
    AnalyticsSDK::LogException("ParticlePoolHelper.PlayAndReturnWithColor");
    return nullptr;
}

Ref<SceneObject> PlayWithoutAutoReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent) try {
    return PlayAt(poolKey, position, parent);
} catch (...) {
    AnalyticsSDK::LogException("ParticlePoolHelper.PlayWithoutAutoReturn");
    return nullptr;
}

void StopAndReturn(const std::string& poolKey, Ref<SceneObject> effect) try {
    if (!effect) return;
    if (const Ref<Particles> particles = effect->GetBelow<Particles>()) particles->StopAndClear();
    if (ObjectPoolManager::Instance)
        ObjectPoolManager::Instance->ReturnToPool(poolKey, effect);
    else
        SceneObject::Destroy(effect);
} catch (...) {
    AnalyticsSDK::LogException("ParticlePoolHelper.StopAndReturn");
    // An effect that couldn't be returned is destroyed, so that it doesn't stay in the scene.
    if (effect) SceneObject::Destroy(effect);
}

}
