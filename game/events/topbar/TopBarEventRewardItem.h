#pragma once

#include "engine/scene/Component.h"

class Animator;
class Choice;
class Image;
class RewardCell;
class Text;
struct Milestone;

// One step in the ladder popup of the top bar's event. Its template is TopBar/Step.
class TopBarEventRewardItem : public Component {
public:
    void Initialize(const Milestone& milestone, bool isMilestoneCompleted, bool isCurrentMilestone, bool isLastReward);

    Ref<SceneObject> tooltipButton = InScene("Tile");
    Ref<Animator> rewardLockedAnimator = InScene("Tile");

private:
    Ref<Image> backgroundImage = InScene("Tile/Face");
    Ref<RewardCell> Prize = InScene("Prize");
    Ref<SceneObject> currentRewardEffects = InScene("Current"), completedTaskImage = InScene("Done"), lockIcon = InScene("Lock");
    Ref<SceneObject> trailingProgress = InScene("Trail"), trailingProgressDone = InScene("Trail/Walked");
    Ref<Choice> Medal = InScene("Medal");
    Ref<Text> Number = InScene("Number");
};
