#include "game/widgets/BezierAnimator.h"

#include <cmath>
#include <numbers>
#include <optional>

#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "engine/time/Clock.h"

// Runs the flights of its object, so that they end with it.
class RoutineHandler : public Component {};
COMPONENT(RoutineHandler);

namespace BezierAnimator {

namespace {

struct Flight {
    std::vector<Vector3> path;
    Ref<SceneObject> object;
    InterpolationType easeType;
    float seconds, delay;
    Action onStart, onComplete;
    std::optional<Vector3> targetScale;
};

Task<> Fly(Flight flight) {
    SceneObject& object = *flight.object;
    const float z = object.WorldPosition().z;
    const Vector3 startScale = object.Scale();
    const auto show = [&](float part) {
        part = std::clamp(part, 0.0f, 1.0f);
        const Vector3 point = flight.path[size_t(part * float(flight.path.size() - 1))];
        object.SetWorldPosition({point.x, point.y, z});
        if (flight.targetScale) object.SetScale(part < 1 ? Lerp(startScale, *flight.targetScale, part) : *flight.targetScale);
    };

    co_await Seconds(flight.delay / 1000);
    if (flight.onStart) flight.onStart();
    for (float elapsed = 0, t = 0; t < 1;) {
        elapsed += Clock::Delta();
        t = elapsed < flight.seconds ? elapsed / flight.seconds : 1;
        show(ApplyInterpolation(flight.easeType, t));
        co_await NextFrame();
    }
    show(1);
    if (flight.onComplete) flight.onComplete();
}

Running Begin(Flight flight) {
    if (flight.path.empty()) return {};
    Ref<RoutineHandler> handler = flight.object->Get<RoutineHandler>();
    if (!handler) handler = flight.object->Add<RoutineHandler>();
    return handler->Run(Fly(std::move(flight)));
}

// The swings of these differ from the engine's.
float Elastic(InterpolationType type, float t) {
    if (t == 0 || t == 1) return t;
    const auto swing = [](float at) { return std::sin(5 * std::numbers::pi_v<float> * at); };
    if (type == InterpolationType::EaseInElastic) return -std::exp2(10 * (t - 1)) * swing(t - 1.1f);
    if (type == InterpolationType::EaseOutElastic) return std::exp2(-10 * t) * swing(t - 0.1f) + 1;
    const float half = 0.5f * std::exp2(-10 * std::abs(2 * t - 1)) * swing(2 * t - 1.1f);
    return 2 * t < 1 ? -half : half + 1;
}

}

Running Animate(const std::vector<Vector3>& controlPoints, Ref<SceneObject> objectToMove, InterpolationType easeType,
                float animationDuration, float delay, Action onStart, Action onComplete, Vector3 targetScale,
                bool UseExternalScaleAnimation) {
    return Begin({GetBezierPoints(controlPoints, int(controlPoints.size()) / 3), objectToMove, easeType, animationDuration, delay,
                  std::move(onStart), std::move(onComplete),
                  UseExternalScaleAnimation ? std::nullopt : std::optional(targetScale)});
}

Running AnimateOnPath(std::vector<Vector3> path, Ref<SceneObject> objectToMove, InterpolationType easeType,
                      float animationDuration, float delay, Action onStart, Action onComplete) {
    return Begin(
        {std::move(path), objectToMove, easeType, animationDuration, delay, std::move(onStart), std::move(onComplete), {}});
}

std::vector<Vector3> GetBezierPoints(const std::vector<Vector3>& controlPoints, int curveCount) {
    std::vector<Vector3> points;
    for (int first = 0; first < 3 * curveCount; first += 3)
        for (int j = 1; j <= SEGMENT_COUNT; j++)
            points.push_back(
                Vector2(CalculateCubicBezierPoint(float(j) / SEGMENT_COUNT, controlPoints.at(first), controlPoints.at(first + 1),
                                                  controlPoints.at(first + 2), controlPoints.at(first + 3))));
    return points;
}

Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) {
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

float ApplyInterpolation(InterpolationType interpolationType, float t) {
    using enum InterpolationType;
    switch (interpolationType) {
        case EaseIn:
        case EaseInQuad: return Ease::InQuad(t);
        case EaseOut:
        case EaseOutQuad: return Ease::OutQuad(t);
        case EaseInOut:
        case EaseInOutQuad: return Ease::InOutQuad(t);
        case EaseInOutCirc: return Ease::InOutCirc(t);
        case EaseInCubic: return Ease::InCubic(t);
        case EaseOutCubic: return Ease::OutCubic(t);
        case EaseInOutCubic: return Ease::InOutCubic(t);
        case EaseInQuart: return Ease::InQuart(t);
        case EaseOutQuart: return Ease::OutQuart(t);
        case EaseInOutQuart: return Ease::InOutQuart(t);
        case EaseInQuint: return Ease::InQuint(t);
        case EaseOutQuint: return Ease::OutQuint(t);
        case EaseInOutQuint: return Ease::InOutQuint(t);
        case EaseInElastic:
        case EaseOutElastic:
        case EaseInOutElastic: return Elastic(interpolationType, t);
        default: return t;
    }
}

}
