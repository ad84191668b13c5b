#include "game/hud/TextCallout.h"

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"

COMPONENT(TextCallout);

void TextCallout::Show(Ref<SceneObject> word, const std::string& state) {
    word->SetActive(true);
    TextCalloutAnimator->Play(state, 0);
}

void TextCallout::ShowStreakAnimation(int streak) {
    if (streak == 3)
        Show(Bravo, "bravo");
    else if (streak == 4)
        Show(OnFire, "OnFire");
    else if (streak == 5)
        Random::Range(0, 2) == 0 ? Show(Splendid, "Splendid") : Show(Magnificent, "Mag");
}
