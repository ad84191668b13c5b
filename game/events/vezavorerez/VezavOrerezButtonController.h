#pragma once

#include "engine/scene/Component.h"

class Particles;
class Text;

enum class VezavOrerezButtonState { EVENT_NOT_JOINED, EVENT_IN_PROGRESS };

// The league's icon at home: its name until the player has joined; then their rank, the time left, and a mark when the rank has
// changed since they last looked.
class VezavOrerezButtonController : public Component {
public:
    using ButtonState = VezavOrerezButtonState;

    void UpdateEventState(ButtonState newState);
    void SetRankLabel(int rank);
    void ShowRankChangeVisual(bool isShown);
    void ShowParticle() { UpdateEventState(buttonState); }
    void HideParticle() { vfx->SetActive(false); }
    void OnButtonClick();

    Ref<SceneObject> ShieldRewardTarget = InScene("ShieldRewardTarget");
    Ref<Particles> ShieldParticles = InScene("ShieldParticles");

private:
    Ref<SceneObject> eventNameLabel = InScene("EventName"), playerRankContainer = InScene("Rank"),
                     timerContainer = InScene("Timer");
    Ref<SceneObject> rankChangeVisual = InScene("RankChange"), vfx = InScene("Sparkles");
    Ref<Text> rankLabel = InScene("RankLabel");
    ButtonState buttonState = ButtonState::EVENT_NOT_JOINED;
};
