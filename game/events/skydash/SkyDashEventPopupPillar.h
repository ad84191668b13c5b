#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/events/Milestone.h"
#include "game/events/MilestoneRewardStatus.h"

class Animator;
class Button;
class Image;
class Text;

// A tower of the sky dash, with the rope that leads to it. Its door glows when the dog has reached it and stands open once its
// reward is claimed; a bird waits on the one that comes next. It only mirrors the record.
class SkyDashEventPopupPillar : public Component {
public:
    using Listener = std::function<void(Ref<SkyDashEventPopupPillar>)>;

    void Init(const Milestone& milestone, MilestoneRewardStatus status, bool isCurrent, Listener onTooltipOpen);
    void MarkAsUnachieved(bool isCurrent, bool shouldAnimate);
    void MarkAsAchieved(bool shouldAnimate, bool alreadyAchieved);
    void MarkAsClaimed(bool shouldAnimate);
    MilestoneRewardStatus Status() const { return milestoneRewardStatus; }

    int RopePointCount() const { return RopePoints.Count(); }
    Vector3 GetPositionForRopePoint(int index) const;  // in the world; from 1, and never beyond the rope's ends

    void OnPillarButtonClick();
    void OpenTooltip();
    void CloseTooltipIfOpen();

    void OnPillarClaimButtonClicked();

private:
    void OnDisable() override;
    void SetStatus(MilestoneRewardStatus status, const char* door);
    Task<> FlyBird(const char* state, double delay);
    void SetTooltipContent();
    Task<> CloseTooltip();
    void OnRewardsClaimed();

    Refs<SceneObject> RopePoints = InScene("RopePoints/*");
    Ref<Image> PillarImage = InScene("PillarImage"), TreeImage = InScene("TreeImage");
    Ref<Animator> DoorAnimator = InScene("Door"), BirdAnimator = InScene("Bird");
    Ref<SceneObject> DoorGlow = InScene("DoorGlow"), BackgroundParticle = InScene("BackgroundParticle");
    Ref<SceneObject> ClaimedRewardTick = InScene("ClaimedRewardTick");
    Ref<Animator> ButtonAnimator = InScene("ClaimHolder");
    Ref<Button> ClaimButtonComponent = InScene("PillarClaimBtn");
    Ref<Animator> TooltipAnimator = InScene("Tooltip");
    Ref<SceneObject> TooltipBubble = InScene("Bubble"), tooltipRewardsLayout = InScene("TooltipRewards");
    Ref<Text> tooltipText = InScene("TooltipText");

    Milestone milestone_;
    MilestoneRewardStatus milestoneRewardStatus = MilestoneRewardStatus::UNACHIEVED;
    Listener OnTooltipOpen;
    Running bird_, tooltipClosing_;
};
