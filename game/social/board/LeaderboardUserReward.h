#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;

// The result of a contest that is over: the player's rank, and the gift box or the tick that says it was taken. Its template is
// Social/Board/Result.
class LeaderboardUserReward : public Component {
public:
    void Initialize(int rank, bool isRewardClaimed);  // and shows it

    Ref<Image> giftboxImage = InScene("GiftBox");

private:
    Ref<Image> medalRankImage = InScene("Medal");
    Ref<Text> normalRankText = InScene("RankText");
    Ref<SceneObject> tickImage = InScene("Tick"), rewardTitle = InScene("RewardTitle");
    Ref<SceneObject> outerGlow = InScene("OuterGlow"), giftSparkle = InScene("GiftSparkle");
};
