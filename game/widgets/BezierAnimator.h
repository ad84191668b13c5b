#pragma once

#include <functional>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"
#include "engine/time/Running.h"

ENUM(InterpolationType, Linear, EaseIn, EaseOut, EaseInOut, EaseInOutCirc, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic,
     EaseOutCubic, EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint, EaseInOutQuint,
     EaseInElastic, EaseOutElastic, EaseInOutElastic)

// Flies rewards, lives and tickets to their counters along curves. Places are in the world, in design units.
//   co_await BezierAnimator::Animate({from, from + up, to + up, to}, coin, InterpolationType::Linear, 0.65f);
// A flight ends with its object, also when that is switched off: who awaits it goes on then, but `onComplete` is not called.
namespace BezierAnimator {

inline constexpr int SEGMENT_COUNT = 50;  // samples on each curve

using Action = std::function<void()>;

// 4, 7, 10... control points make one, two, three curves. The object takes on `targetScale` on the way, unless the caller scales
// it. `delay` is in milliseconds.
Running Animate(const std::vector<Vector3>& controlPoints, Ref<SceneObject> objectToMove, InterpolationType easeType,
                float animationDuration, float delay = 0, Action onStart = nullptr, Action onComplete = nullptr,
                Vector3 targetScale = {1, 1, 1}, bool UseExternalScaleAnimation = false);
// From point to point of a ready path, at the size that it has.
Running AnimateOnPath(std::vector<Vector3> path, Ref<SceneObject> objectToMove, InterpolationType easeType,
                      float animationDuration, float delay = 0, Action onStart = nullptr, Action onComplete = nullptr);

// Flat, and without the first control point. Throws when a curve lacks a point.
std::vector<Vector3> GetBezierPoints(const std::vector<Vector3>& controlPoints, int curveCount);
Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3);
float ApplyInterpolation(InterpolationType interpolationType, float t);

}
