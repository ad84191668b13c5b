#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;

// One of the rewards in a balloon basket: its picture and how many.
class BalloonBasketRewardItem : public Component {
public:
    std::string RewardName;
    int RewardValue = 0;
    Ref<Image> RewardIcon = InScene("Icon");
    Ref<Text> RewardValueTextField = InScene("Count");

    void SetupBalloonBasketRewardObject(const std::string& rewardName, int rewardQuantity);
};
