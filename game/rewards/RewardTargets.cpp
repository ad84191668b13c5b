#include "game/rewards/RewardTargets.h"

COMPONENT(RewardTargets);

static Ref<RewardTargets> ofScene;

void RewardTargets::OnCreate() { ofScene = this; }

const RewardTargets& RewardTargets::OfScene() {
    return ofScene ? *ofScene : *SceneObject::Create("RewardTargets")->Add<RewardTargets>();
}
