#pragma once

#include <functional>

#include "engine/scene/Component.h"

// A coin that isn't pooled and needs no counter: it flies to any target in a fixed time, and hides.
class CreditCoin : public Component {
public:
    void AnimateCoin(float Delayed, Ref<SceneObject> Targets, std::function<void()> OnAnimationComplete);

private:
    Task<> SetMove(float delay, Ref<SceneObject> target, std::function<void()> done);
};
