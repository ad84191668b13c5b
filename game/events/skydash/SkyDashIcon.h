#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/foundation/constants/Animations.h"

class Animator;
class DooberIcon;
class HomeIcon;
class Text;
struct SkyDashEvent;

// The sky dash at the edge of the home screen: a wheel in a ring that fills toward the next pillar, and turns green at it.
class SkyDashIcon : public Component {
public:
    void ToggleEventIconVisibilty(bool visible, bool isXL = false);
    void SetTimerText(const std::string& text);

    void Refresh(const SkyDashEvent& dash);  // ring, badge and wheel, at once
    Task<> UpdateEventIconProgress(const SkyDashEvent& dash);
    // The wheels of a won level arrive, which are in the record already and have filled so many milestones.
    Task<> ShowWheels(Shared<SkyDashEvent> dash, int wheels, bool areDoubled, int filled);

private:
    void OnCreate() override;
    void OnEnable() override;
    Task<> RestoreWheel();
    Task<> WheelDooberAnim(int wheelCount, bool areDoubled);
    Task<> FillRing(float share);
    void UpdateJewelNotif(const SkyDashEvent& dash);
    void PlayWheel(const char* state);
    const char* RestingState() const {
        return isXL_ ? Constants::ANIMATIONS::HUD_ICON_XL_COLOR_IDLE : Constants::ANIMATIONS::HUD_ICON_IDLE;
    }

    Ref<HomeIcon> EventIcon = InScene("Button");
    Ref<SceneObject> XLEventIcon = InScene("XLBadge");
    Ref<Text> EventTimerText = InScene("Button/Pill/Text");
    Ref<Animator> WheelAnimator = InScene("IconAnimator");
    Ref<DooberIcon> Doobers = InScene("Button");

    bool isXL_ = false;
    const char* state_ = Constants::ANIMATIONS::HUD_ICON_IDLE;
};
