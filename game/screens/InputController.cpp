#include "game/screens/InputController.h"

#include "engine/device/Device.h"
#include "engine/ui/Taps.h"
#include "game/foundation/Persist.h"

COMPONENT(InputController);

void InputController::SwitchInputs(bool canInput) {
    CanInput = canInput;
    Taps::Allow(canInput);
}

void InputController::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void InputController::OnStart() {
    Device::KeepScreenOn(true);
    EnableInput();
}
