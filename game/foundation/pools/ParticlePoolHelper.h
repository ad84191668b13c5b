#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/foundation/Enlist.h"

// Plays sparks, blasts and glows that are kept in pools. All of these give the effect, or none when nothing was played.
namespace ParticlePoolHelper {

inline Query<Ref<Component>> Level;  // effects go back to their pool while it lasts

// Below `parent`, for `returnDelay` seconds. An empty `layer` leaves it where its parent lies.
Ref<SceneObject> PlayAndReturnParented(const std::string& poolKey, Ref<SceneObject> parent, float returnDelay,
                                       const std::string& layer = "", int order = 0,
                                       const std::function<void(SceneObject&)>& configureParticle = nullptr);

// At the middle of `parent`, or without one at a place in the world. It goes back to its pool only while a level runs.
Ref<SceneObject> PlayAndReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent, float returnDelay);
// At that place in the world, with colours over its life as templates write them: "0:#fff 1:#fc40"
Ref<SceneObject> PlayAndReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent, float returnDelay,
                               const std::string& colorGradient);

// Until the caller ends it with StopAndReturn
Ref<SceneObject> PlayWithoutAutoReturn(const std::string& poolKey, Vector3 position, Ref<SceneObject> parent);
void StopAndReturn(const std::string& poolKey, Ref<SceneObject> effect);

// For an effect that was taken out of its pool by hand
void PlayFromStart(const SceneObject& effect);

}
