#pragma once

#include "engine/scene/Component.h"

// Where rewards land in this scene. What has no place here is simply there, without a flight.
//   <RewardTargets CoinsTargets="Coins/Icon" LevelTargets="LevelBtn"/>
class RewardTargets : public Component {
public:
    static const RewardTargets& OfScene();

    Ref<SceneObject> Coins = Maybe("Coins"), CoinsTargets = Maybe("CoinsTargets");  // the counter, and the point on it
    Ref<SceneObject> Stars = Maybe("Stars"), StarsTargets = Maybe("StarsTargets");
    Ref<SceneObject> LivesHUD = Maybe("LivesHUD"), LivesHUDIcon = Maybe("LivesHUDIcon");
    Ref<SceneObject> LevelTargets = Maybe("LevelTargets");  // the level button, for boosters and all else

private:
    void OnCreate() override;
};
