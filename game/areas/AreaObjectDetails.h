#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

class AnimatorEventsReferences;

// Something ruined, which goes when its task is built (Areas/Ruin).
class ObjectDisableOnTaskAnimaton : public Component {
public:
    Setting<int> task{"task"};          // counts from 1
    Setting<std::string> goes{"goes"};  // a state of its animator

    Task<> Go();
};

// The scene of an area (Areas/Area): its tasks, its ruins and its sounds.
class AreaObjectDetails : public Component {
public:
    List<Ref<AnimatorEventsReferences>> AnimationsTasks;  // each is inactive until it is placed
    std::vector<Ref<ObjectDisableOnTaskAnimaton>> DisableTaskObject;

    void HideRuinsOf(int task);
    void CrumbleRuinsOf(int task);

    void area_task_completed_sound();
    void AreaUnlockCompleted();  // at the end of a reveal

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    Refs<SceneObject> area_unlocked_particles = InScene("AreaUnlockedParticle");
    Setting<std::string> ambience_{"ambience"}, completedSound_{"completedSound"};
    SoundSource loopsource_, completed_;
};
