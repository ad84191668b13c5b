#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;

// The parts of one milestone's marker on the bar of the top-bar event.
class TopbarEventMilestoneContainer : public Component {
public:
    Ref<SceneObject> ParticleEffect = InScene("ParticleEffect"), RewardRibbonObject = InScene("RewardRibbonObject");
    Ref<Image> ImageReward = InScene("ImageReward");
    Ref<Text> RewardRibbonText = InScene("RewardRibbonText");
};
