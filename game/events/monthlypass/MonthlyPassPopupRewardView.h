#pragma once

#include "engine/scene/Component.h"
#include "game/events/Milestone.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"

class Animator;
class Image;
class MonthlyPassTrack;
class Payment;
class Text;

struct MonthlyPassRewardDetails {
    MonthlyPassRewardType Type{};
    MilestoneRewardStatus Status{};  // as the player has seen it
    ::Milestone Milestone;
};

// One reward of the track, free or VIP: a tap tells what it is, its button claims it.
class MonthlyPassPopupRewardView : public Component {
public:
    void Setup(MonthlyPassRewardDetails rewardDetails, bool hasPurchasedPass);
    void MarkAsAchieved(const MonthlyPassEventUserProgress& run);

    void OnClickRewardButton();
    void OnClaimButtonClicked();
    bool IsClaiming() const { return isClaiming_; }
    void SetRewardImage(int status);  // for its animations

private:
    MonthlyPassTrack& Track() const;
    bool IsFree() const { return RewardDetails.Type == MonthlyPassRewardType::FREE; }
    void SetBackgroundImage(bool hasPurchasedPass);
    void HandleRewardsToolTip();
    Task<> WaitForVIPPopupToClose();
    Task<> ShowClaimRewards(Payment paid);
    Task<> EmptyChest();

    Ref<Animator> Motion = InScene("Face");
    Ref<Image> BackgroundImage = InScene("Background");
    Ref<Image> RewardImage = InScene("RewardImage"), RewardImageMini = InScene("RewardImageMini");
    Ref<Text> RewardText = InScene("RewardText");
    Ref<SceneObject> BackgroundImageRayMask = InScene("Rays"), ClaimButton = InScene("ClaimButton");
    Ref<SceneObject> TickIcon = InScene("TickIcon"), LockIcon = InScene("LockIcon");
    Refs<SceneObject> ChestRewardAnimatorObjects = InScene("ChestRewards/*");  // to the left, to the right

    MonthlyPassRewardDetails RewardDetails;
    bool isClaiming_ = false;
};

// The numbered stone between the two rewards of a milestone
class MonthlyPassMilestoneIndicator : public Component {
public:
    void Setup(MilestoneRewardStatus status, int milestoneNumber);
    void MarkAsAchieved();

private:
    Ref<Image> StoneImage = InScene("StoneImage");
    Ref<Text> LabelText = InScene("LabelText");
};
