#include "game/areas/AreaObjectDetails.h"

#include "engine/motion/Animator.h"
#include "game/areas/AnimatorEventsReferences.h"
#include "game/device/AudioManager.h"

COMPONENT(ObjectDisableOnTaskAnimaton);
COMPONENT(AnimatorEventsReferences, OnAnimationComplete, AnimationComplete, OnAnimationUnlocked);
COMPONENT(AreaObjectDetails);

Task<> ObjectDisableOnTaskAnimaton::Go() {
    co_await Get<Animator>()->Play(goes.Get());
    Object().SetActive(false);
}

void AnimatorEventsReferences::ShowFinished() {
    for (const Ref<Animator>& animator : Object().GetAllBelow<Animator>()) {
        if (&animator->Object() != &Object() && animator->Name() != "Entrance") continue;
        animator->SetEnabled(false);
        animator->Reset();
    }
    Object().SetActive(true);
}

void AreaObjectDetails::OnCreate() {
    for (const auto& task : Object().GetAllBelow<AnimatorEventsReferences>()) AnimationsTasks.Add(task);
    if (!AnimationsTasks.empty()) AnimationsTasks.back()->is_last_area_items = true;
    DisableTaskObject = Object().GetAllBelow<ObjectDisableOnTaskAnimaton>();
    loopsource_.SetClip(ambience_);
    loopsource_.SetLoops(true);
    completed_.SetClip(completedSound_);
}

void AreaObjectDetails::HideRuinsOf(int task) {
    for (const auto& ruin : DisableTaskObject)
        if (ruin->task == task + 1) ruin->Object().SetActive(false);
}

void AreaObjectDetails::CrumbleRuinsOf(int task) {
    for (const auto& ruin : DisableTaskObject)
        if (ruin->task == task + 1 && ruin->IsOn()) ruin->Run(ruin->Go());
}

// ---- Sounds ----

void AreaObjectDetails::OnEnable() {
    OnFrame();
    loopsource_.Play();
}

void AreaObjectDetails::OnFrame() { loopsource_.SetVolume(AudioManager::IsSoundOn() ? 0.7f : 0); }
void AreaObjectDetails::OnDisable() { loopsource_.Stop(); }

void AreaObjectDetails::area_task_completed_sound() {
    if (AudioManager::IsSoundOn()) completed_.Play();
}

void AreaObjectDetails::AreaUnlockCompleted() {
    area_task_completed_sound();
    for (const Ref<SceneObject>& particles : area_unlocked_particles) particles->SetActive(true);
}
