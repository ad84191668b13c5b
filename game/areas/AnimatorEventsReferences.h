#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/sound/Sound.h"

class Animator;

// What a task adds to its area (Areas/Task). It hears the events of its building animation and passes them on.
class AnimatorEventsReferences : public Component {
public:
    Refs<SceneObject> AreaItem_UnlockedParticle = InScene("AreaItem_UnlockedParticle");
    bool is_last_area_items = false;
    Setting<std::string> audiosource{"audiosource"}, loop_audiosource{"loop_audiosource"};  // names of sounds
    SoundSource Loop;

    Event<> OnAnimationCompleteSubscriber, AnimationCompleteSubscriber;
    Event<int, AnimatorEventsReferences&> OnAnimationUnlockedSubscriber;

    void OnAnimationComplete() { OnAnimationCompleteSubscriber(); }
    void AnimationComplete() { AnimationCompleteSubscriber(); }
    void OnAnimationUnlocked(int index) { OnAnimationUnlockedSubscriber(index, *this); }

    // Without its building animation; what sways or flickers goes on.
    void ShowFinished();
};
