#include "game/events/skydash/SkyDashIcon.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/rewards/DooberIcon.h"
#include "game/screens/Animating.h"
#include "game/widgets/HomeIcon.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(SkyDashIcon);

static float ShareOfMilestone(const SkyDashEvent& dash) {
    const SkyDashEventUserProgress& run = *dash.SkyDashProgress();
    const Milestone* current = dash.GetCurrentMilestone();
    if (!run.IsEventStarted || !current) return 0;
    return std::clamp(float(run.CurrentMilestoneRequirementAchieved) / float(std::max(current->MilestoneRequirement, 1)), 0.0f,
                      1.0f);
}

void SkyDashIcon::OnCreate() {
    Doobers->OnFeedback.Add(this, [] { AudioManager::Instance->PlayDooberPoppingSound(); });
}

// Its place may hold the teaser, which isn't the icon's to hide.
void SkyDashIcon::ToggleEventIconVisibilty(bool visible, bool isXL) {
    Doobers->IsXLVersionRunning = isXL_ = isXL;
    if (visible || Object().IsActive()) Object().Parent()->SetActive(visible);
    Object().SetActive(visible);
    XLEventIcon->SetActive(visible && isXL);
    EventTimerText->SetColor(isXL ? *Color::Parse(Constants::Colors::xlEventIconTextColor) : Color::White);
}

void SkyDashIcon::SetTimerText(const std::string& text) { EventTimerText->SetText(text); }

// ---- The wheel ----

void SkyDashIcon::PlayWheel(const char* state) { WheelAnimator->Play(state_ = state); }

// Its place is switched off under the store, after which the animator begins anew.
void SkyDashIcon::OnEnable() { Run(RestoreWheel()); }

Task<> SkyDashIcon::RestoreWheel() {
    co_await EndOfFrame();
    WheelAnimator->Play(state_);
}

// ---- The ring and the badge ----

void SkyDashIcon::Refresh(const SkyDashEvent& dash) {
    EventIcon->SetProgress(ShareOfMilestone(dash));
    UpdateJewelNotif(dash);
    const bool awaitsClaims =
        SkyDashRules::AreAllAchieved(dash) && dash.SkyDashProgress()->GetNumberOfPendingRewardsToBeClaimed() > 0;
    PlayWheel(awaitsClaims ? Animations::HUD_ICON_GREEN_IDLE : RestingState());
}

void SkyDashIcon::UpdateJewelNotif(const SkyDashEvent& dash) { EventIcon->SetBadgeCount(SkyDashRules::CountUnclaimed(dash)); }

Task<> SkyDashIcon::UpdateEventIconProgress(const SkyDashEvent& dash) { return FillRing(ShareOfMilestone(dash)); }

Task<> SkyDashIcon::FillRing(float share) {
    EventIcon->SetProgress(share, 1);
    co_await Seconds(1);
}

// ---- After a won level ----

Task<> SkyDashIcon::WheelDooberAnim(int wheelCount, bool areDoubled) {
    PlayWheel(isXL_ ? Animations::HUD_ICON_XL_COLOR_IDLE : "Idle_Static");
    {
        const Animating busy;
        co_await Doobers->Fly(wheelCount, areDoubled);
    }
    state_ = RestingState();
}

// The ring stays full at a pillar that was reached, until the player has looked at it.
Task<> SkyDashIcon::ShowWheels(Shared<SkyDashEvent> dash, int wheels, bool areDoubled, int filled) {
    const Running flight = Run(WheelDooberAnim(wheels, areDoubled));
    co_await Seconds(2);
    if (filled == 0) co_await UpdateEventIconProgress(*dash);
    for (int milestone = 0; milestone < filled; ++milestone) {
        if (milestone > 0) {
            EventIcon->SetProgress(0);
            co_await Seconds(0.5);
        }
        co_await FillRing(1);
    }
    co_await flight;
    UpdateJewelNotif(*dash);
    if (filled > 0) PlayWheel(isXL_ ? Animations::HUD_ICON_XL_TO_GREEN : Animations::HUD_ICON_TO_GREEN);
}
