#pragma once

#include "engine/scene/Component.h"
#include "game/foundation/pools/ParticleSystemOverrides.h"

class Particles;

// Holds a pooled effect at its place for as long as it is switched on: the glow of a prize that waits to be taken.
//   <LoopingParticleProxy poolKey="ParticleFxGlow"/>
class LoopingParticleProxy : public Component {
public:
    const std::string& PoolKey() const { return poolKey; }
    // It belongs to a pooled object: that was switched off before it was ever used.
    void MarkPoolInstantiated() { _hasBeenEnabled = true; }

    Setting<std::string> poolKey{"poolKey"};
    Setting<std::string> sortingLayerName{"sortingLayerName"};  // empty: it lies with what is around it
    Setting<int> sortingOrder{"sortingOrder"};
    Setting<Vector3> localScaleOverride{"localScaleOverride", {1, 1, 1}};
    Setting<bool> skipFirstEnable{"skipFirstEnable"};
    Setting<bool> playOnFirstEnable{"playOnFirstEnable", true};
    Setting<bool> acquireOnlyOnce{"acquireOnlyOnce"};
    Setting<ParticleSystemOverrides> overrides{"override"};

private:
    void OnEnable() override;
    void OnDisable() override { GiveBack(); }
    void GiveBack();

    Ref<SceneObject> _activeParticle;
    bool _hasAcquiredOnce = false;
    bool _hasBeenEnabled = false;
};
