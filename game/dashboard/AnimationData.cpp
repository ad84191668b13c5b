#include "game/dashboard/AnimationData.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/screens/Animating.h"
#include "game/screens/ProcessConfig.h"

// It runs on the busy gate, which outlives the button: the game is free again however the punch ends.
static Task<> Press(Ref<SceneObject> org, std::function<void()> action) {
    {
        const Animating busy;
        co_await PunchScale(org, {-0.075f, -0.075f, 1}, 0.2, 2, 1, Ease::Linear);
    }
    if (!org) co_return;
    org->SetScale(1);
    if (action) action();
}

void AnimationData::OnMouseDown(Ref<SceneObject> org, std::function<void()> action) {
    ProcessConfig::Instance->Run(Press(std::move(org), std::move(action)));
}

void AnimationData::MoveTo(Ref<SceneObject> object, Vector3 target, float scaleTo, float animationDuration, float midCurveHeight,
                           std::function<void()> action) {
    const Vector3 start = object->WorldPosition();
    const Vector3 middle = (start + target) * 0.5f + Vector3{0, midCurveHeight, 0};
    ScaleTo(object, scaleTo, animationDuration, Ease::InOutQuad);
    Follow(object, InWorld(Path::Through({start, middle, target})), animationDuration, Ease::InOutQuad).Then(std::move(action));
}

void AnimationData::MoveTo(Ref<SceneObject> object, const SceneObject& target, float scaleTo, float animationDuration,
                           float midCurveHeight, std::function<void()> action) {
    MoveTo(std::move(object), target.WorldPosition(), scaleTo, animationDuration, midCurveHeight, std::move(action));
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
