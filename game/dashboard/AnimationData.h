#pragma once

#include <functional>

#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"

// Small movements that many screens share.
namespace AnimationData {

// Presses an object like a button, and the game is busy meanwhile; then the action runs.
void OnMouseDown(Ref<SceneObject> org, std::function<void()> action);

// Fades an object with a FadeGroup in, or out of the screen. It answers taps only while it is there.
void OnScale(Ref<SceneObject> org);
void DownScale(Ref<SceneObject> org);

// Flies in a curve `midCurveHeight` high to a place in the world, growing on the way; then the action runs.
void MoveTo(Ref<SceneObject> object, Vector3 target, float scaleTo, float animationDuration, float midCurveHeight,
            std::function<void()> action);
void MoveTo(Ref<SceneObject> object, const SceneObject& target, float scaleTo, float animationDuration, float midCurveHeight,
            std::function<void()> action);

}
