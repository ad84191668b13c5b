#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class StampCollectionRewardAnimation;
class Text;

// All packs are complete: a chest shows the prize, the badge has a screen of its own, and from there both are paid. With enough
// days left the grand collection begins.
class StampCollectionCompletionReward : public Component {
public:
    void ShowGrandPrizePopup() { Run(Present()); }
    void OnBadgeContinueClick();

private:
    Task<> Present();
    Task<> ShowPrize();
    Task<bool> PayPrize();  // tells whether the grand collection has begun
    Task<> FlyBadge();

    Ref<SceneObject> badgeRewardPopup = InScene("BadgeScreen"), badgeTarget = InScene("BadgeTarget");
    Ref<Image> badgeImage = InScene("BadgeImage"), badgeImageToAnimate = InScene("FlyingBadge");
    Ref<Text> badgeScreenTitle = InScene("BadgeTitle"), badgeName_ = InScene("BadgeName");
    Ref<StampCollectionRewardAnimation> stampCollectionReward = InScene("FlyingPrize");
};
