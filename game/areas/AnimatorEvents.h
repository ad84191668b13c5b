#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

class AnimatorEventsReferences;

// Answers what the castle's animations call while they play. It stands anywhere above their animators.
class AnimatorEvents : public Component {
public:
    // ---- A task builds itself ----

    void ListenTo(AnimatorEventsReferences& task);  // once for each
    Ref<AnimatorEventsReferences> Current;          // the one that began last

    void OnAnimationComplete();
    void AnimationComplete();  // the player has the home screen back
    void OnAnimationUnlocked(int i, AnimatorEventsReferences& animatorEventsReferences);

    // ---- For any animation ----

    void play_area_sound();
    void start_infinite_sounds(float delayed);
    void AnimationSound(int i);
    void StopSplash() { Object().SetActive(false); }

private:
    SoundSource audiosource;
};
