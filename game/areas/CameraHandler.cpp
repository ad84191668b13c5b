#include "game/areas/CameraHandler.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/DeviceTypeChecker.h"
#include "game/foundation/constants/Layers.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(CameraHandler, ResetCamera);
COMPONENT(CameraGrip);
COMPONENT(CameraManager);

namespace FieldOfViewValues = Constants::FieldOfViewValues::Dashboard;

namespace {

constexpr float DesignUnitsInACameraUnit = 48;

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
    fieldOfView_ = widest_ = degrees;
    position_ = {};
}

void CameraHandler::ResetCamera() {
    CountTo(this, fieldOfView_, widest_, 0.1, [this](double degrees) { fieldOfView_ = static_cast<float>(degrees); });
}

bool CameraHandler::MayMove() {
    if (!InputController::CanInput || ProcessConfig::Instance->IsAnimationPlaying) return false;
    if (DashboardTutorial::Instance && DashboardTutorial::Instance->IsTutorialEnable) return false;
    return StackExtension::IsNullable() || StackExtension::IsZoomable();
}

void CameraHandler::ZoomCamera(float notches) {
    if (MayMove()) fieldOfView_ = std::clamp(fieldOfView_ - notches * ZoomSpeedMouse, ZoomBounds[0], widest_);
}

void CameraHandler::BeginPan(Vector2 from) {
    isPanning_ = true;
    lastPanPosition = from;
    move = {};
}

void CameraHandler::OnFrame() {
    if (isPanning_ && fieldOfView_ < ZoomBounds[1] && MayMove()) PanCamera(Taps::Place());
    Clamp();
    PlaceGrounds();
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
