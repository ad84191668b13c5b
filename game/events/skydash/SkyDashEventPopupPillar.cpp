#include "game/events/skydash/SkyDashEventPopupPillar.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/skydash/SkyDashEventPopup.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"

COMPONENT(SkyDashEventPopupPillar, OnPillarButtonClick, OnPillarClaimButtonClicked);

using Pillar = SkyDashEventPopupPillar;
using enum MilestoneRewardStatus;

namespace {

constexpr auto DOOR_CLOSED_UNCLAIMED = "Close_unclaimed", DOOR_OPEN = "Door_Open", DOOR_OPEN_IDLE = "Open_Idle",
               DOOR_CLOSED_IDLE = "Idle";
constexpr auto BUTTON_APPEAR = "skydash_btn_appears", TOOLTIP_CLOSE = "Close";
constexpr auto BIRD_READY_TO_FLY = "Bird_ReadytoFly", BIRD_FLYING_TO_IDLE = "Bird_Flying_BacktoIdle",
               BIRD_SITTING_IDLE = "Bird_Sitting_Idle";

}

void Pillar::Init(const Milestone& milestone, MilestoneRewardStatus status, bool isCurrent, Listener onTooltipOpen) {
    milestone_ = milestone;
    OnTooltipOpen = std::move(onTooltipOpen);
    if (status == CLAIMED) MarkAsClaimed(false);
    if (status == ACHIEVED) MarkAsAchieved(false, true);
    if (status == UNACHIEVED) MarkAsUnachieved(isCurrent, false);
    TooltipAnimator->Object().SetActive(false);
    const SkyDashAssetPack& theme = SkyDashEventController::Instance->CurrentSkyDashTheme();
    PillarImage->SetSprite(theme.RegularPillar);
    TreeImage->SetSprite(theme.Tree);
}

void Pillar::OnDisable() {
    if (BirdAnimator) BirdAnimator->Object().SetActive(false);
}

Vector3 Pillar::GetPositionForRopePoint(int index) const {
    return RopePoints[std::max(std::min(index, RopePointCount()), 1) - 1]->WorldPosition();
}

// ---- Its three looks ----

void Pillar::SetStatus(MilestoneRewardStatus status, const char* door) {
    milestoneRewardStatus = status;
    for (const Ref<SceneObject>& part : {Ref(ButtonAnimator->Object()), DoorGlow, BackgroundParticle})
        part->SetActive(status == ACHIEVED);
    ClaimButtonComponent->SetInteractable(status == ACHIEVED);
    ClaimedRewardTick->SetActive(status == CLAIMED);
    DoorAnimator->Play(door);
}

void Pillar::MarkAsUnachieved(bool isCurrent, bool shouldAnimate) {
    SetStatus(UNACHIEVED, DOOR_CLOSED_IDLE);
    if (!shouldAnimate) {
        BirdAnimator->Object().SetActive(isCurrent);
        BirdAnimator->Play(BIRD_SITTING_IDLE);
    } else if (isCurrent) {
        bird_ = Run(FlyBird(BIRD_FLYING_TO_IDLE, 6.8));
    }
}

void Pillar::MarkAsAchieved(bool shouldAnimate, bool alreadyAchieved) {
    SetStatus(ACHIEVED, DOOR_CLOSED_UNCLAIMED);
    if (!alreadyAchieved) ButtonAnimator->Play(BUTTON_APPEAR);
    bird_.Stop();  // one that was still to come
    if (shouldAnimate) bird_ = Run(FlyBird(BIRD_READY_TO_FLY, 3));
}

void Pillar::MarkAsClaimed(bool shouldAnimate) {
    SetStatus(CLAIMED, shouldAnimate ? DOOR_OPEN : DOOR_OPEN_IDLE);
    bird_.Stop();
    BirdAnimator->Object().SetActive(false);
}

Task<> Pillar::FlyBird(const char* state, double delay) {
    co_await Seconds(delay);
    BirdAnimator->Object().SetActive(true);
    BirdAnimator->Play(state);
}

// ---- What it pays ----

void Pillar::OnPillarButtonClick() {
    Closing::Click();
    OpenTooltip();
}

// The popup answers a second call by closing it.
void Pillar::OpenTooltip() {
    SceneObject& tooltip = TooltipAnimator->Object();
    if (tooltipClosing_) {
        tooltipClosing_.Stop();
        tooltip.SetActive(false);
    }
    if (!tooltip.IsActive()) {
        SetTooltipContent();
        tooltip.SetActive(true);
    }
    OnTooltipOpen(this);
}

void Pillar::SetTooltipContent() {
    constexpr float iconSize = 110, iconStep = 136, margin = 60, textWidth = 420;
    const bool isClaimed = milestoneRewardStatus == CLAIMED;
    const List<Reward> rewards = Reward::AllOf(milestone_);
    tooltipText->Object().SetActive(isClaimed);
    tooltipRewardsLayout->SetActive(!isClaimed);
    RewardCell::Fill(tooltipRewardsLayout, rewards, RewardCell::Label::Minutes, iconSize);
    TooltipBubble->SetSize({(isClaimed ? textWidth : iconStep * rewards.Count()) + margin, TooltipBubble->Size().y});
}

void Pillar::CloseTooltipIfOpen() {
    if (TooltipAnimator->Object().IsActiveInScene() && !tooltipClosing_) tooltipClosing_ = Run(CloseTooltip());
}

Task<> Pillar::CloseTooltip() {
    TooltipAnimator->Play(TOOLTIP_CLOSE);
    co_await Seconds(0.25);
    TooltipAnimator->Object().SetActive(false);
}

// ---- The claim. The button is dead for as long as it is under way. ----

void Pillar::OnPillarClaimButtonClicked() {
    Closing::Click();
    ClaimButtonComponent->SetInteractable(false);
    SkyDashEventController::Instance->ShowSkyDashRewardScreen(milestone_, [pillar = Ref(this)] {
        if (pillar) pillar->OnRewardsClaimed();
    });
    const Ref<SkyDashEventPopup> popup = Object().GetAbove<SkyDashEventPopup>();
    if (popup->LastPillar() == Ref(this)) popup->EnableCloseButton();
}

// A claim that has failed can be made again.
void Pillar::OnRewardsClaimed() {
    const auto& statuses = SkyDashEventController::Instance->GetUserEventProgress()->MilestoneRewardsStatus;
    const int place = milestone_.MilestoneOrder - 1;
    if (statuses.Has(place) && statuses[place] == CLAIMED)
        MarkAsClaimed(false);
    else
        ClaimButtonComponent->SetInteractable(true);
}
