#include "game/screens/InputController.h"

#include "engine/device/Device.h"
#include "game/foundation/Persist.h"

COMPONENT(InputController);

void InputController::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void InputController::OnStart() { Device::KeepScreenOn(true); }
