/*
 * Answers taps with a sound, the template's operation and an event, and moves the face or knob
 * that shows it. OnPress and OnRelease work as a pair through face_.
 */
#include "engine/ui/Button.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"

COMPONENT(Button, OnTap);
COMPONENT(Toggle);

bool Button::CanBeTapped() const {
    if (!IsOn() || !interactable_) return false;
    // Begins with its own object, so a group on the button itself counts too.
    for (const SceneObject* object = &Object(); object; object = object->Parent().Get())
        if (const Ref<FadeGroup> group = object->Get<FadeGroup>(); group && !group->IsInteractable()) return false;
    return true;
}

void Button::OnTap() {
    if (!CanBeTapped()) return;
    if (PlaySound && !sound_->empty()) PlaySound(sound_);
    if (!operation_->empty()) CallOperation(Object(), operation_.Get());
    Tap();
}

void Button::OnPress(Vector2) {
    // A second press without a release would sink the face twice, while OnRelease raises it only
    // once.
    if (!CanBeTapped() || face_) return;
    face_ = Object().Find("Face");
    if (face_) face_->SetPosition(face_->Position() - Vector3{0, sink_, 0});
}

void Button::OnRelease() {
    if (face_) face_->SetPosition(face_->Position() + Vector3{0, sink_, 0});
    face_ = nullptr;
}

// Switched off while pressed, it would otherwise keep its face down.
void Button::OnDisable() { OnRelease(); }

void Toggle::SetChosen(bool chosen) {
    if (chosen == chosen_) return;
    chosen_ = chosen;
    Show(0.12);
    Changed(chosen);
}

void Toggle::OnCreate() { Show(0); }

void Toggle::OnTap() {
    SetChosen(!chosen_);
    if (!operation_->empty()) CallOperation(Object(), operation_.Get());
}

void Toggle::Show(double seconds) {
    if (const Ref<SceneObject> on = Object().Find("On")) on->SetActive(chosen_);
    if (const Ref<SceneObject> off = Object().Find("Off")) off->SetActive(!chosen_);
    const Ref<SceneObject> knob = Object().Find("Knob");
    if (!knob) return;
    // Taken once, before the first move: a knob placed at -40 gives 40, but one read halfway would
    // give less.
    if (reach_ == 0) reach_ = std::abs(knob->Position().x);
    Stop(knob);
    MoveTo(knob, {chosen_ ? reach_ : -reach_, Keep}, seconds).RealTime();
}
