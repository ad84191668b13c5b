#pragma once

#include "engine/scene/Component.h"
#include "game/events/Milestone.h"

class StampCollectionRewardAnimation;
class Text;

// What the stars that were left at the end of a season have bought. Claiming it ends the season for the player.
class StampUnclaimedRewards : public Component {
public:
    void Open(List<Milestone> rewards);
    void ClaimPendingRewards();

private:
    Task<> AnimateUnclaimedRewards();

    Ref<SceneObject> EventUnclaimedRewardsPopup = InScene("LastStars");
    Ref<Text> EventUnclaimedRewardsTitleText = InScene("UnclaimedTitle");
    Ref<StampCollectionRewardAnimation> shown_ = InScene("ShownPrize"), flying_ = InScene("FlyingPrize");
    List<Milestone> rewards_;
};
