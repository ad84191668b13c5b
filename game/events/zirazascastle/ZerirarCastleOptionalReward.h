#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;

// A reward that hovers over a platform ahead.
class ZerirarCastleOptionalReward : public Component {
public:
    void SetData(const std::string& rewardName, int count);
    void PlayVanishAnimation();
    void PlayLoseAnimation();

private:
    Ref<Image> RewardImage = InScene("RewardImage");
    Ref<Text> RewardText = InScene("RewardText");
};
