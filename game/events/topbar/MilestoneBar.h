#pragma once

#include "engine/scene/Component.h"

class Image;
class ProgressBar;
class RewardCell;
class Text;
struct Milestone;

// One step of the ladder as a bar: what it counts, how far the player is, what it pays and the time left. It stands at the top of
// the home screen and in both popups of the event. Its template is TopBar/Bar.
class MilestoneBar : public Component {
public:
    void Show(const Milestone& step, int achieved);
    void SetAchieved(int achieved);
    Task<> FillTo(int achieved);  // in half a second

    // A chest and an envelope have no count.
    static void ShowReward(RewardCell& cell, const Milestone& step);

    Ref<Image> MilestoneRequirementIcon = InScene("RequirementIcon");
    Ref<RewardCell> MilestoneReward = InScene("Reward");
    Ref<Text> EventTimerText = InScene("Timer/Time");

private:
    Ref<ProgressBar> ProgressBarImage = InScene("Progress");
    Ref<Text> MilestoneQuantity = InScene("Progress/Label");
    int requirement_ = 1;
};
