/*
 * Holds one lock on input, kept both in _canInput and in Taps, and forwards the back key while it
 * is open. Switch sets the lock for good; DisableInputForDelay leaves a task in pending that opens
 * it later.
 */
#include "game/foundation/utils/InputController.h"

#include "engine/Engine.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Taps.h"

namespace Utils {

using UtilsInputController = InputController;  // the name in templates
COMPONENT(UtilsInputController);

void InputController::OnCreate() {
    // The first one stays; a later copy removes itself before it can listen for the back key.
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Engine::Back.Add(this, &InputController::OnBackKey);
}

void InputController::OnStart() {
    Object().SetParent(Stage::Kept());
    Object().SetName("InputController");
}

void InputController::Switch(bool on) {
    // Otherwise an earlier delay could run out and open a lock that was closed since.
    pending.Stop();
    _canInput = on;
    Taps::Allow(on);
}

void InputController::DisableInput() { Switch(false); }
void InputController::EnableInput() { Switch(true); }

void InputController::DisableInputForDelay(float delay) {
    Switch(false);
    pending = Run(EnableInputAfterDelay(delay));
}

Task<> InputController::EnableInputAfterDelay(float delay) {
    if (delay > 0) co_await RealSeconds(delay);
    // Not through Switch, which would stop pending, the very task that runs here.
    _canInput = true;
    Taps::Allow(true);
}

// Once: a second press within this time is the same press of an impatient finger.
void InputController::OnBackKey() {
    if (!canInput()) return;
    // Locked before the event goes out, so a listener that switches input itself has the last
    // word.
    DisableInputForDelay(0.7f);
    OnBackButtonPressedEvent(false, "");
}

}
