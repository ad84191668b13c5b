#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class MilestoneTooltip;
class MonthlyPassMilestoneIndicator;
class MonthlyPassPopupBonusBankView;
class MonthlyPassPopupRewardView;
class ProgressBar;
class ScrollView;
class Text;
struct MonthlyPassEvent;
struct MonthlyPassEventUserProgress;

// The pass as the player scrolls through it: free rewards above, VIP rewards below, numbered stones between them and the bank at
// the end. It opens as it was last seen, and then catches up before the player's eyes.
class MonthlyPassTrack : public Component {
public:
    void SetupEventPopup(Shared<MonthlyPassEvent> pass);
    void UpdateEventBonusBank();
    void ScrollToCurrentReward();
    Task<> AnimateEventProgressInPopup();

    // ---- For its cells ----

    Shared<MonthlyPassEvent> Pass;
    Ref<MilestoneTooltip> RewardTooltip = InScene("RewardTooltip");
    Ref<SceneObject> ActivateButton = InScene("ActivateButton"), DummyActivateButton = InScene("DummyActivateButton");
    bool IsClaiming() const;
    void Cheer();

private:
    void OnCreate() override;
    MonthlyPassEventUserProgress& Progress() const;
    void SetupEventPopupRewards();
    void UpdateEventPopupRewards();
    void UpdateEventPopupProgressText();

    float TargetValue() const;
    void SlideTo(float value, double seconds);
    void MarkAsAchieved(int index);
    Task<> AnimateProgressToCurrentReward();
    Task<> UnlockBonusBank();
    Task<> RestKing();

    float GetPositionToRewardInView(int index) const;
    void OnLateFrame() override;
    void StickyActivateButtonToggle();

    Ref<ScrollView> RewardsScrollRect = InScene("RewardsScrollRect");
    Ref<SceneObject> Content = InScene("Content"), Ladder = InScene("Ladder");
    Ref<SceneObject> RewardsTopRow = InScene("RewardsTopRow"), RewardsBottomRow = InScene("RewardsBottomRow");
    Ref<SceneObject> ProgressMilestonesView = InScene("ProgressMilestonesView");
    Ref<ProgressBar> ProgressSlider = InScene("ProgressSlider");
    Ref<Text> ProgressText = InScene("ProgressText");
    Ref<SceneObject> SliderRuby = InScene("Handle"), DummyRuby = InScene("DummyRuby");
    Ref<MonthlyPassPopupBonusBankView> BonusBank = InScene("BonusBank");
    Ref<Animator> King = InScene("King");
    Setting<float> viewMargin_{"viewMargin"};  // from the left edge to the stone at which it opens

    List<Ref<MonthlyPassPopupRewardView>> FreeRewards, VIPRewards;
    List<Ref<MonthlyPassMilestoneIndicator>> MilestoneIndicators;
    int stonesPassed_ = -1;  // by the twin of the ruby, while that is shown
    Running cheering_;
};
