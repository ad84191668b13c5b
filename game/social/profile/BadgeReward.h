#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;

// A badge among the rewards of a chest: the template Social/BadgeReward.
class BadgeReward : public Component {
public:
    Ref<SceneObject> Rewards = InScene("Rewards");  // the chest takes it, to let it jump out

    void Init(const std::string& badgeId);
    void Move();  // from wherever it is into this cell

private:
    Ref<Image> badgeImage = InScene("BadgeImage");
};
