#include "game/dashboard/AnimationData.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"

void AnimationData::MoveTo(Ref<SceneObject> object, Vector3 target, float scaleTo, float animationDuration, float midCurveHeight,
                           std::function<void()> action) {
    const Vector3 start = object->WorldPosition();
    const Vector3 middle = (start + target) * 0.5f + Vector3{0, midCurveHeight, 0};
    ScaleTo(object, scaleTo, animationDuration);
    Follow(object, InWorld(Path::Through({start, middle, target})), animationDuration).Then(std::move(action));
}

void AnimationData::OnScale(Ref<SceneObject> org) {
    const Ref<FadeGroup> group = org->Get<FadeGroup>();
    group->SetInteractable(false);
    Stop(group);
    org->SetActive(true);
    FadeTo(group, 1, 0.5, Ease::Linear).Then([group] { group->SetInteractable(true); });
}

void AnimationData::DownScale(Ref<SceneObject> org) {
    const Ref<FadeGroup> group = org->Get<FadeGroup>();
    group->SetInteractable(false);
    Stop(group);
    FadeTo(group, 0, 1, Ease(Ease::OutBack).With(2)).Then([org] { org->SetActive(false); });
}
