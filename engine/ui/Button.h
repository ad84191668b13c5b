#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"

// Answers taps anywhere on its object. While it is pressed, the child called "Face" sinks a little.
//   tap           the operation that it calls, as templates write it: OnClaim, OnPage(1), SpinWheelPopup.OnSpin
//   interactable  no: it doesn't answer, and nothing behind it does
//   sound         played at each tap
//   sink          how far its face goes down
class Button : public Component, public HearsPress {
public:
    Event<> Tap;  // those who listen from code; clearing it leaves the template's operation alone

    bool IsInteractable() const { return interactable_; }  // by itself, whatever the groups above say
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    bool CanBeTapped() const;  // on, interactable, and so are all groups above

    void SetOperation(std::string call) { operation_ = std::move(call); }
    static inline void (*PlaySound)(const std::string& name) = nullptr;  // how the game plays it; silent without

    void OnTap() override;  // also for code that taps in the player's place

protected:
    void OnPress(Vector2 place) override;
    void OnRelease() override;

private:
    void OnDisable() override;

    Setting<std::string> operation_{"tap"}, sound_{"sound"};
    Setting<bool> interactable_{"interactable", true};
    Setting<float> sink_{"sink", 6};
    Ref<SceneObject> face_;  // while it is down
};

// A switch: each tap turns it over. It shows its child "On" or "Off", and its "Knob" moves to the right end when on.
//   on       how it stands
//   changes  the operation that it calls when the player turns it over
class Toggle : public Component {
public:
    Event<bool> Changed;  // also when code turns it over

    bool IsChosen() const { return chosen_; }
    void SetChosen(bool chosen);

private:
    void OnCreate() override;
    void OnTap() override;
    void Show(double seconds);

    Setting<bool> chosen_{"on"};
    Setting<std::string> operation_{"changes"};
    float reach_ = 0;  // of the knob, to both sides
};
