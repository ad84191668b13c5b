#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/draw/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Setting.h"

class Particles;

// Changes to a pooled effect for the place where it is played: whatever is given here replaces the setting of that name of the
// Particles at `of`, a path below the effect; without one, of the effect itself.
//   <override of="Sparks" burst="6" speed="100 200"/>
struct ParticleOverrideEntry {
    std::string of;
    std::optional<float> duration, pace, radius, spread;
    std::optional<bool> loop, prewarm, plays, emits, follows, mixes;
    std::optional<int> most, bursts, order;
    std::optional<Range> life, speed, size, turn, gravity, rate, burst;
    std::optional<float> burstAt, burstEvery;
    std::optional<Color> color, colorTo;
    std::optional<std::string> shape, atEnd, layer, colors;
    std::optional<Vector2> area;
    std::optional<Vector3> scale;

    FIELDS(of, duration, pace, radius, spread, loop, prewarm, plays, emits, follows, mixes, most, bursts, order, life, speed, size,
           turn, gravity, rate, burst, burstAt, burstEvery, color, colorTo, colors, shape, atEnd,
           layer, area, scale)

    void ApplyTo(Particles& particles) const;
    // All that it can change, as it is now: applied later, it undoes the changes.
    static ParticleOverrideEntry Of(Particles& particles);
};

using ParticleSystemOverrides = List<ParticleOverrideEntry>;

// An entry whose object isn't there is passed over.
void Apply(const ParticleSystemOverrides& overrides, const SceneObject& effect);

// Lays the whole effect on a layer; an empty or unknown one leaves it where its parent lies.
void SetEffectLayer(SceneObject& effect, const std::string& layer, int order);
