#include "game/areas/CameraHandler.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/Screen.h"
#include "engine/input/Fingers.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/rewards/CreditController.h"
#include "game/foundation/DeviceTypeChecker.h"
#include "game/foundation/constants/Layers.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"

COMPONENT(CameraHandler, ResetCamera);
COMPONENT(CameraGrip);
COMPONENT(CameraManager);

namespace FieldOfViewValues = Constants::FieldOfViewValues::Dashboard;

namespace {

constexpr float DesignUnitsInACameraUnit = 48;
constexpr double SecondsToSpringBackADegree = 0.125;

// A tablet sees the areas as large as they are drawn.
float Magnification(float degrees) {
    const auto halfHeight = [](float angle) { return std::tan(angle * std::numbers::pi_v<float> / 360); };
    return halfHeight(FieldOfViewValues::Tablet) / halfHeight(degrees);
}

Vector2 Within(Vector2 place, Vector2 reach) {
    reach = {std::max(reach.x, 0.0f), std::max(reach.y, 0.0f)};
    return {std::clamp(place.x, -reach.x, reach.x), std::clamp(place.y, -reach.y, reach.y)};
}

}

void CameraManager::SetFOVForDeviceType() {
    const bool isTablet = DashboardUI::Instance && DeviceTypeChecker::GetDeviceType() == DeviceType::Tablet;
    Get<CameraHandler>()->SetFieldOfView(isTablet ? FieldOfViewValues::Tablet : FieldOfViewValues::Phone);
}

void CameraHandler::SetFieldOfView(float degrees) {
    Stop(this);
    fieldOfView_ = widest_ = degrees;
    position_ = {};
}

void CameraHandler::ResetCamera() { ZoomOut(0.1); }

void CameraHandler::ZoomOut(double seconds) {
    Stop(this);
    CountTo(this, fieldOfView_, widest_, seconds, [this](double degrees) {
        fieldOfView_ = static_cast<float>(degrees);
    }).RealTime();
}

bool CameraHandler::MayMove() {
    if (!InputController::CanInput || Animating::IsAny()) return false;
    if (DashboardTutorial::Instance && DashboardTutorial::Instance->IsTutorialEnable) return false;
    if (CreditController::Instance && CreditController::Instance->IsShown()) return false;
    return StackExtension::IsNullable() || StackExtension::IsZoomable();
}

void CameraHandler::ZoomByWheel(float notches) {
    if (MayMove()) ZoomCamera(notches, ZoomSpeedMouse);
}

void CameraHandler::ZoomCamera(float offset, float speed) {
    Stop(this);
    fieldOfView_ = std::clamp(fieldOfView_ - offset * speed, ZoomBounds[0], widest_);
}

void CameraHandler::BeginPan(Vector2 from) {
    if (!Fingers::Down().empty()) return;  // the pointer is one of them
    isPanning_ = true;
    lastPanPosition = from;
    move = {};
}

void CameraHandler::OnFrame() {
    HandleTouch();
    if (isPanning_ && fieldOfView_ < ZoomBounds[1] && MayMove()) PanCamera(Taps::Place());
    Clamp();
    PlaceGrounds();
}

// Two fingers zoom and one pans. Unlike the wheel's zoom, theirs lasts only as long as one of them stays.
void CameraHandler::HandleTouch() {
    const auto lastPinchWidth = std::exchange(lastPinchWidth_, std::nullopt);
    const auto lastPanFinger = std::exchange(panFingerId, std::nullopt);
    const std::vector<Fingers::Touch>& fingers = Fingers::Down();
    if (fingers.empty()) {
        if (std::exchange(isPinched_, false)) ZoomOut((widest_ - fieldOfView_) * SecondsToSpringBackADegree);
        return;
    }
    if (!MayMove()) return;

    if (fingers.size() == 2) {
        const Vector2 between = fingers[1].at - fingers[0].at;
        lastPinchWidth_ = std::hypot(between.x, between.y);
        isPinched_ = true;
        if (lastPinchWidth) ZoomCamera(*lastPinchWidth_ - *lastPinchWidth, ZoomSpeedTouch);
    } else if (fingers.size() == 1 && fieldOfView_ >= ZoomBounds[1]) {
        position_ = {};
    } else if (fingers.size() == 1) {
        isPinched_ = true;  // it catches a view that is springing back
        Stop(this);
        panFingerId = fingers[0].id;
        if (panFingerId != lastPanFinger) lastPanPosition = fingers[0].at, move = {};
        PanCamera(fingers[0].at);
    }
}

void CameraHandler::PanCamera(Vector2 to) {
    const Vector2 way = std::exchange(lastPanPosition, to) - to, screen = Object().Size();
    const Vector2 wanted = Vector2{way.x / screen.x, way.y / screen.y} * PanSpeed;
    move = move + (wanted - move) * std::clamp(static_cast<float>(Clock::Delta()) * 20, 0.0f, 1.0f);
    position_ = position_ + move;
}

void CameraHandler::Clamp() {
    const float CurrentZoom = fieldOfView_ - ZoomBounds[0];
    position_ = Within(position_, {10.5f - CurrentZoom, 4.5f - CurrentZoom * 0.4f});
}

// Whatever the window's shape, no edge of the scenery comes into sight.
void CameraHandler::PlaceGrounds() {
    const Rect seen = Screen::GetView().area;
    const Vector2 screen{seen.width, seen.height}, scenery = grounds_->Size();
    const float scale = std::max({Magnification(fieldOfView_), screen.x / scenery.x, screen.y / scenery.y});
    const Vector2 shift = Within(position_ * (-DesignUnitsInACameraUnit * scale), (scenery * scale - screen) * 0.5f);
    if (scale == grounds_->Scale().x && shift == Vector2(grounds_->Position())) return;
    grounds_->SetScale(scale);
    grounds_->SetPosition(shift);
}
