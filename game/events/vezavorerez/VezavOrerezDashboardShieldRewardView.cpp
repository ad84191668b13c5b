#include "game/events/vezavorerez/VezavOrerezDashboardShieldRewardView.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"

COMPONENT(VezavOrerezDashboardShieldRewardView);

void VezavOrerezDashboardShieldRewardView::OnEnable() {
    Stop(&Object());
    Get<FadeGroup>()->SetAlpha(1);
}

void VezavOrerezDashboardShieldRewardView::SetRewardCount(int count) {
    shieldText->SetText(count == 1 ? "" : "<size=60>x</size>" + std::to_string(count));
}

Task<> VezavOrerezDashboardShieldRewardView::OpenTag() {
    tag->Object().SetActive(true);
    co_await tag->Play("Doubles", 0);
    tag->Object().SetActive(false);
}

void VezavOrerezDashboardShieldRewardView::FadeOut(std::function<void()> callback) {
    FadeTo(Get<FadeGroup>(), 0, 0.45).Then([this, callback] {
        Object().SetActive(false);
        callback();
    });
}
