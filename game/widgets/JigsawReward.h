#pragma once

#include "engine/scene/Component.h"
#include "game/events/Milestone.h"
#include "game/foundation/pools/IPoolable.h"

class Image;
class Text;

// The reward of one milestone, as the albums show it and let it fly: Widgets/JigsawReward, taken from a pool.
class JigsawReward : public Component, public IPoolable {
public:
    Ref<Image> RewardImage = InScene("RewardImage");
    Ref<Text> RewardText = InScene("RewardText");
    Ref<SceneObject> RewardIconAndEffectsParent = Maybe("RewardIconAndEffectsParent");
    Ref<SceneObject> SparkleEffect = Maybe("SparkleEffect"), TrailEffect = Maybe("TrailEffect");
    Milestone milestone;

    void Setup(const Milestone& shown);
    std::string GetCountText() const;
    void PlayJigsawPuzzlePieceVanishAnimation();

    void OnRetrievedFromPool() override;
    void OnReturnedToPool() override;
};
