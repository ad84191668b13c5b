#pragma once

#include <string>

#include "engine/scene/Component.h"

class Animator;

// Keeps a waiting figure alive: after each interval it plays one of two states, by the toss of a coin.
namespace AnimatorActionLooper {

// Throws std::invalid_argument when something is missing.
Running StartActionTriggerLoop(Ref<Component> runner, Ref<Animator> animator, std::string action1Trigger,
                               std::string action2Trigger, float intervalSeconds);
void StopActionTriggerLoop(const Ref<Component>& runner, Running loop);

}
