#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/events/MilestoneRewardStatus.h"

class Image;
class Text;

// A stone on the bar of the sky dash: how many wheels it takes to come this far.
class SkyDashMilestoneIndicator : public Component {
public:
    void Setup(MilestoneRewardStatus status, int levelCount);
    int LevelCount() const { return levelCount_; }
    Task<> MarkAsAchieved(std::function<void()> onComplete);

private:
    void OnDisable() override;

    Ref<Image> StoneImage = InScene("Stone");
    Ref<Text> LabelText = InScene("Number");
    Ref<SceneObject> achievedParticleSystem = InScene("Sparks");
    int levelCount_ = 0;
};
