/*
 * Links the castle's building animations to the home screen, the task window and the sounds. A
 * task's AnimatorEventsReferences raises its events, ListenTo brings them here, and the handlers
 * light particles or give the player the home screen back. While an area is viewed or the gallery
 * is on top, that return is held back. The sound methods work on Current, which must be set first;
 * without it they do nothing.
 */
#include "game/areas/AnimatorEvents.h"

#include "game/areas/AnimatorEventsReferences.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaObjectDetails.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskWindow.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(AnimatorEvents, play_area_sound, start_infinite_sounds, AnimationSound, StopSplash);

static bool IsInGallery() {
    return ProcessConfig::Instance->IsViewing || StackExtension::IsContain(StackManager::Instance->PeekScreen(), "AreaScreen");
}

void AnimatorEvents::ListenTo(AnimatorEventsReferences& task) {
    task.OnAnimationCompleteSubscriber.Add(this, &AnimatorEvents::OnAnimationComplete);
    task.AnimationCompleteSubscriber.Add(this, &AnimatorEvents::AnimationComplete);
    task.OnAnimationUnlockedSubscriber.Add(this, &AnimatorEvents::OnAnimationUnlocked);
}

void AnimatorEvents::OnAnimationComplete() {
    // The gallery may open during these 1.25 seconds, so AnimationComplete checks for it again.
    if (!IsInGallery()) DashboardConfig::Instance->SetEvent([this] { AnimationComplete(); }, 1.25f);
}

void AnimatorEvents::AnimationComplete() {
    if (IsInGallery()) return;
    DashboardUI::Instance->FadeIn(true);
    // With the area finished, or stars enough for at least one more task, the task window's button
    // action runs as if called for; otherwise the window is only told that the animation ended.
    if (AreaManager::Instance->IsAreaCompleted || CastleButton::HasStarToCompleteAtleastOneTask(ServerDataConfig::TotalStars()))
        TaskWindow::Instance->TaskButtonClickAction(true, false);
    else
        TaskWindow::Instance->OnTaskAnimationComplete();
}

static Task<> LightUp(Ref<SceneObject> particle) {
    particle->SetActive(true);
    co_await Seconds(1);
    // The task may have been destroyed during the second of waiting, so the reference is tested
    // again.
    if (particle) particle->SetActive(false);
}

void AnimatorEvents::OnAnimationUnlocked(int i, AnimatorEventsReferences& animatorEventsReferences) {
    const auto& particles = animatorEventsReferences.AreaItem_UnlockedParticle;
    // With three particles, indexes 0 to 2 light one each; index 3 goes on to the branch below and
    // ends the view if this is the last item. During a view every index goes there.
    if (!ProcessConfig::Instance->IsViewing && i < particles.Count()) {
        AreaManager::Instance->ActiveAreaDetails->area_task_completed_sound();
        Run(LightUp(particles[i]));
    } else if (animatorEventsReferences.is_last_area_items) {
        ZovoraziAreaContent::Instance->OnViewComplete();
    }
}

void AnimatorEvents::play_area_sound() {
    if (!Current || Current->audiosource->empty() || !AudioManager::IsSoundOn()) return;
    // The source is this component's own, while Current->audiosource is just the name of the
    // sound.
    audiosource.PlayOnce(Current->audiosource);
}

void AnimatorEvents::start_infinite_sounds(float /*delayed*/) {
    if (!Current || Current->loop_audiosource->empty() || !AudioManager::IsSoundOn()) return;
    // The loop plays on the task's own source, so it is separate from the single sounds played
    // here.
    Current->Loop.SetClip(Current->loop_audiosource);
    Current->Loop.SetLoops(true);
    Current->Loop.SetVolume(0.5f);
    Current->Loop.Play();
}

void AnimatorEvents::AnimationSound(int i) {
    if (i == 1) AudioManager::Instance->Play_TreasureBoxClip();
    if (i == 0) AudioManager::Instance->Play_AnimationWinClip();
}
