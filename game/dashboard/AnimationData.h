#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Ref.h"

// Small movements that many screens share.
namespace AnimationData {

// Presses an object like a button; then the action runs.
inline void OnMouseDown(Ref<SceneObject> /*org*/, std::function<void()> action) {
    NotBuiltYet();
    if (action) action();
}

}
