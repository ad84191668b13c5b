#pragma once

#include "engine/scene/Component.h"
#include "game/foundation/pools/IPoolable.h"

class Image;
class Text;
struct PackItem;

// One reward of a bought pack: on the screen after the purchase, and as it flies home. StoreUI has them in a pool.
class StoreReward : public Component, public IPoolable {
public:
    Ref<Image> RewardImage = InScene("RewardImage");
    Ref<Text> RewardText = InScene("RewardText");
    Ref<SceneObject> ParticleEffects = InScene("ParticleEffects");

    void Setup(const PackItem& packItem);
    void ReturnToPool();

    void OnRetrievedFromPool() override;
    void OnReturnedToPool() override;
};
