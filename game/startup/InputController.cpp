#include "game/startup/InputController.h"

#include "engine/device/Device.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Taps.h"

COMPONENT(InputController);

void InputController::SwitchInputs(bool canInput) {
    CanInput = canInput;
    Taps::Allow(canInput);
}

void InputController::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Object().SetParent(Stage::Kept());
}

void InputController::OnStart() {
    Device::KeepScreenOn(true);
    EnableInput();
}
