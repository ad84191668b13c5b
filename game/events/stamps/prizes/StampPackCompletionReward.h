#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/events/stamps/PackReward.h"

class Image;
class RewardCell;
class StampCollectionRewardAnimation;
class Text;
struct CollectionPack;
struct StampPackDetails;

// A pack is complete: a tap takes its prize, and the next complete pack follows.
class StampPackCompletionReward : public Component {
public:
    void Init(const StampPackDetails& details, const CollectionPack& pack);  // and opens
    void OnTapToClaim();

private:
    Task<> AnimateRewards();

    Ref<SceneObject> rewardsPanel = InScene("PackComplete");
    Ref<Image> categoryBgImage = InScene("Cover"), categoryThumbnailImage = InScene("Emblem");
    Ref<Text> categoryTitleText = InScene("PackName");
    Ref<RewardCell> progressBarRewardIcon = InScene("BarPrize");
    Ref<StampCollectionRewardAnimation> shown_ = InScene("ShownPrize"), flying_ = InScene("FlyingPrize");

    PackReward reward;
    std::string packId;
};
