#include "game/rewards/RewardController.h"

#include "engine/content/Templates.h"
#include "engine/motion/Sequence.h"
#include "engine/time/After.h"
#include "game/rewards/RewardTargets.h"

COMPONENT(RewardController);

Ref<RewardController> RewardController::OfScene() {
    static Ref<RewardController> ofScene;
    if (!ofScene) ofScene = Templates::Make("Rewards/Sky")->Get<RewardController>();
    return ofScene;
}

static void Punch(const Ref<SceneObject>& counter, Vector3 rest) {
    Sequence()
        .Append(ScaleTo(counter, rest * 0.9f, 0.1))
        .Append(ScaleTo(counter, rest * 1.1f, 0.2))
        .Append(ScaleTo(counter, rest, 0.15));
}

void RewardController::PunchScaleAnimForRewardCollect(Ref<SceneObject> counter) {
    if (counter) Punch(counter, {1, 1, 1});
}

void RewardController::PunchScaleAnimForRewardCollectWithScalePreserve(Ref<SceneObject> counter) {
    if (!counter) return;
    Finish(counter);  // in the middle of a punch, its scale is not the one to come back to
    Punch(counter, counter->Scale());
}

void RewardController::LevelButtonBlastEfxAnimation() {
    PunchScaleAnimForRewardCollect(RewardTargets::OfScene().LevelTargets);
    LevelButtonBlastExplosion();
}

void RewardController::LevelButtonBlastExplosion() {
    if (const Ref<SceneObject> button = RewardTargets::OfScene().LevelTargets) Sparkle("LevelParticle", button->WorldPosition());
}

void RewardController::Sparkle(const char* effect, Vector3 place) {
    const Ref<SceneObject> sparks = Templates::Make(std::string("Rewards/Effects/") + effect, OfScene());
    sparks->SetWorldPosition(place);
    sparks->SetActive(true);
}

void RewardController::SetEvent(std::function<void()> action, float seconds) {
    OfScene()->Run(After(seconds, std::move(action)));
}
