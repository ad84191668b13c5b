#pragma once

#include "engine/scene/Component.h"
#include "game/foundation/pools/ParticleSystemOverrides.h"

// Fires a pooled effect at its place each time it is switched on: sparks on a reward that appears. When a whole screen around it
// is shown again, it fires only with `fireOnParentEnable`.
//   <ParticleEffectProxy poolKey="ParticleFxReward" returnDelay="1.5"/>
class ParticleEffectProxy : public Component {
public:
    const std::string& PoolKey() const { return poolKey; }
    // It belongs to a pooled object: that was switched off before it was ever used.
    void MarkPoolInstantiated() { _hasBeenEnabled = _wasDirectlyDisabled = true; }

    Setting<std::string> poolKey{"poolKey"};
    Setting<std::string> sortingLayerName{"sortingLayerName"};  // empty: it lies with what is around it
    Setting<int> sortingOrder{"sortingOrder"};
    Setting<float> returnDelay{"returnDelay", 1};  // seconds until it is over, and until the next one may be fired
    Setting<bool> skipFirstEnable{"skipFirstEnable"};
    Setting<bool> playOnFirstEnable{"playOnFirstEnable", true};
    Setting<bool> fireOnParentEnable{"fireOnParentEnable"};
    Setting<ParticleSystemOverrides> overrides{"override"};

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    bool ShouldFire();

    bool _hasBeenEnabled = false;
    bool _wasDirectlyDisabled = false;  // itself, not a screen around it
    double _lastFireTime = -1;
    Vector3 _cachedScale{1, 1, 1};  // its own scale goes to the effect
};
