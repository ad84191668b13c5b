#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/foundation/constants/Animations.h"

// The time left of the league's week, on its icon and above its standings. The clock stops with it.
class VezavOrerezTimer : public Component {
    void OnEnable() override {
        const auto& league = VezavOrerezEventController::Instance;
        if (!league) return;
        league->OnTimerUpdate.Add(this, &VezavOrerezTimer::UpdateTimerVisual);
        UpdateTimerVisual(!league->IsEventTimerCompleted(), league->GetEventTimeLeftLiteral());
    }

    void OnDisable() override {
        if (const auto& league = VezavOrerezEventController::Instance) league->OnTimerUpdate.RemoveOf(this);
    }

    void UpdateTimerVisual(bool isRunning, const std::string& text) {
        timerContainer->SetActive(!text.empty());
        if (text.empty()) return;
        timerLabel->SetText(text);
        timerAnimator->Play(isRunning ? "Ticks" : Constants::ANIMATIONS::TIMER_IDLE);
    }

    Ref<SceneObject> timerContainer = InScene("Pill");
    Ref<Text> timerLabel = InScene("Time");
    Ref<Animator> timerAnimator = InScene("Clock");
};
COMPONENT(VezavOrerezTimer);
