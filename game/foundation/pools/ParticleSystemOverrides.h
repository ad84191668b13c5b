#pragma once

#include <string>

#include "engine/data/Json.h"
#include "engine/data/List.h"

class SceneObject;

// Changes to a pooled effect for the place where it is played: settings of the Particles at `of`, a path below the effect, or of
// the effect itself without one; `scale` changes its object's.
//   <override of="Sparks" burst="6" speed="100 200" scale="1.5"/>
using ParticleSystemOverrides = List<Json>;

// An entry whose object isn't there is passed over.
void Apply(const ParticleSystemOverrides& overrides, const SceneObject& effect);

// Lays the whole effect on a layer; an empty or unknown one leaves it where its parent lies.
void SetEffectLayer(SceneObject& effect, const std::string& layer, int order);
