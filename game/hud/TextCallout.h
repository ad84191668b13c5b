#pragma once

#include <string>

#include "engine/scene/Component.h"

class Animator;

// A word of praise that pops up over the board.
class TextCallout : public Component {
public:
    Ref<SceneObject> Bravo = InScene("Bravo"), Magnificent = InScene("Magnificent"), OnFire = InScene("OnFire");
    Ref<SceneObject> Sharp = InScene("Sharp"), Lucky = InScene("Lucky"), Splendid = InScene("Splendid");
    Ref<SceneObject> Breezy = InScene("Breezy");
    Ref<Animator> TextCalloutAnimator = InScene("Callout");

    void ShowStreakAnimation(int streak);
    void ShowLuckyAnimation() { Show(Lucky, "Lucky"); }
    void ShowSharpAniamtion() { Show(Sharp, "Sharp"); }
    void ShowBreezyAniamtion() { Show(Breezy, "Breezy"); }
    void StopAnimation() { SceneObject::Destroy(Object()); }

private:
    void Show(Ref<SceneObject> word, const std::string& state);
    void StayOnScreen(const SceneObject& word);
};
