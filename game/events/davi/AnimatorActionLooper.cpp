#include "game/events/davi/AnimatorActionLooper.h"

#include <stdexcept>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/time/Wait.h"

static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

static Task<> Loop(Ref<Animator> animator, std::string first, std::string second, float interval) {
    for (;;) {
        if (interval > 0)
            co_await Seconds(interval);
        else
            co_await NextFrame();
        animator->Play(Random::Between(0, 1) < 0.5f ? first : second);
    }
}

Running AnimatorActionLooper::StartActionTriggerLoop(Ref<Component> runner, Ref<Animator> animator, std::string action1Trigger,
                                                     std::string action2Trigger, float intervalSeconds) {
    if (!runner) throw std::invalid_argument("runner");
    if (!animator) throw std::invalid_argument("animator");
    if (IsBlank(action1Trigger)) throw std::invalid_argument("action1Trigger is required.");
    if (IsBlank(action2Trigger)) throw std::invalid_argument("action2Trigger is required.");
    return runner->Run(Loop(animator, std::move(action1Trigger), std::move(action2Trigger), intervalSeconds));
}

void AnimatorActionLooper::StopActionTriggerLoop(const Ref<Component>& runner, Running loop) {
    if (runner) loop.Stop();
}
