#include "game/widgets/BtnAnimation.h"

#include "engine/data/Problem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(BtnAnimation);

bool BtnAnimation::IsHeldBack() const {
    const Ref<ProcessConfig>& game = ProcessConfig::Instance;
    if (Object().Tag() == "PrivateButton" && game && game->IsPopupProcessing) return true;
    if (IgnoreConditions) return false;
    const bool isBusy = game && (ProcessConfig::BlockingAnimations.Any() || game->IsSceneUpdating || !game->ShouldAnimateButton);
    return isBusy || Object().Tag() == "LanguageButton";
}

void BtnAnimation::OnPress(Vector2) {
    const char* step = "start";
    try {
        if (IsHeldBack()) return;
        const Ref<Button> button = Get<Button>();
        if (button && !button->CanBeTapped()) return;
        const bool hasTarget = button && !Target->empty();
        step = !button ? "c10" : hasTarget ? "c17" : "c26";
        Squash(hasTarget ? Object().Find(Target.Get()) : Ref(Object()));
    } catch (...) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "BtnAnimation.OnPointerDown",
                                                                                         .phylum = "Exception",
                                                                                         .analyticsClass = MessageOf(),
                                                                                         .order = Name() + " - " + step,
                                                                                         .family = AnalyticsSDK::NowText()});
    }
}

void BtnAnimation::Squash(Ref<SceneObject> target) {
    if (IsMoving(target)) return;
    Events();
    const Vector3 scale = target->Scale();
    const Ref<Animator> resting = IsMonthlyPassActivateButton.Any(Object()) ? Get<Animator>() : nullptr;
    if (resting) resting->SetEnabled(false);
    PunchScale(target, scale * -0.1f, 0.25, 2, 1, Ease::Linear).RealTime().Then([target, scale, resting] {
        target->SetScale(scale);
        if (resting) resting->SetEnabled(true);
    });
}
