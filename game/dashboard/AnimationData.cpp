#include "game/dashboard/AnimationData.h"

#include "engine/motion/Tween.h"

void AnimationData::MoveTo(Ref<SceneObject> object, Vector3 target, float scaleTo, float animationDuration,
                           float midCurveHeight, std::function<void()> action) {
    const Vector3 start = object->WorldPosition();
    const Vector3 middle = (start + target) * 0.5f + Vector3{0, midCurveHeight, 0};
    ScaleTo(object, scaleTo, animationDuration);
    Follow(object, InWorld(Path::Through({start, middle, target})), animationDuration).Then(std::move(action));
}
