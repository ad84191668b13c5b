#pragma once

#include <cstdint>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Taps.h"

// Lets the player zoom into the castle, with the wheel or with two fingers, and drag it around. It is seen as through a camera,
// whose field of view and place scale and shift the object "Grounds".
class CameraHandler : public Component {
public:
    static inline Ref<CameraHandler> Instance;
    static constexpr float ZoomBounds[] = {12, 22};  // degrees

    float FieldOfView() const { return fieldOfView_; }
    void SetFieldOfView(float degrees);  // the player can't zoom out further than that
    Vector2 Position() const { return position_; }
    void ResetCamera();

    bool IsPinched() const { return isPinched_; }  // until the last finger has left

    void ZoomByWheel(float notches);
    void BeginPan(Vector2 from);
    void EndPan() { isPanning_ = false; }

private:
    void OnCreate() override { Instance = this; }
    void OnFrame() override;
    static bool MayMove();
    void HandleTouch();
    void ZoomOut(double seconds);
    void ZoomCamera(float offset, float speed);
    void PanCamera(Vector2 to);
    void Clamp();
    void PlaceGrounds();

    Ref<SceneObject> grounds_ = InScene("Grounds");
    Setting<float> PanSpeed{"PanSpeed", 20}, ZoomSpeedMouse{"ZoomSpeedMouse", 0.5f};
    Setting<float> ZoomSpeedTouch{"ZoomSpeedTouch", 0.1f};  // degrees for each unit by which the fingers part
    float fieldOfView_ = ZoomBounds[1], widest_ = ZoomBounds[1];
    Vector2 position_, lastPanPosition, move;
    std::optional<std::int64_t> panFingerId;
    std::optional<float> lastPinchWidth_;
    bool isPanning_ = false, isPinched_ = false;
};

// Where drags and the wheel go to the camera.
class CameraGrip : public Component, public TakesDrags {
private:
    void OnDragStart(Vector2 from) override { CameraHandler::Instance->BeginPan(from); }
    void OnDrag(Vector2, Vector2) override {}
    void OnDragEnd(Vector2) override { CameraHandler::Instance->EndPan(); }
    void OnScroll(Vector2 by) override { CameraHandler::Instance->ZoomByWheel(by.y); }
};

// Sets the castle's field of view for the device.
class CameraManager : public Component {
public:
    static inline Ref<CameraManager> Instance;

    void SetFOVForDeviceType();
    void ResetFOV() { SetFOVForDeviceType(); }
    void SetFOVForZerirarCastlePopup() { SetFOVForDeviceType(); }  // only a pad has a wider one, and there are none here

private:
    void OnCreate() override { Instance = this; }
};
