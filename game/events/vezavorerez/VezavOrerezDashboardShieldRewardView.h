#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Animator;
class Text;

// The shields that a round of the league has won, as they are shown at home before they fly to its icon.
class VezavOrerezDashboardShieldRewardView : public Component {
public:
    void SetRewardCount(int count);
    Task<> OpenTag();  // the "x2" of double rewards
    void DisableGlow() { glow->SetActive(false); }
    void FadeOut(std::function<void()> callback);

private:
    void OnEnable() override;

    Ref<Text> shieldText = InScene("shieldText");
    Ref<Animator> tag = InScene("tag");
    Ref<SceneObject> glow = InScene("glow");
};
