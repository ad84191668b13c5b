#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Image;

// A coin that flies to a counter, in real time, and then goes back to its pool.
class VirevUzir_RewardCoins : public Component {
public:
    static Ref<VirevUzir_RewardCoins> Take(Vector3 place);

    // `shouldExplode` first throws it out in any direction. `OnAnimationComplete` runs when it has landed.
    void AddCoins(float SetDelayed, Ref<SceneObject> TargetParent, bool shouldExplode,
                  std::function<void()> OnAnimationComplete = nullptr);
    void ReturnToPool();

    Ref<SceneObject> TrailParticle = InScene("TrailParticle");
    Ref<Image> coin_renderer = InScene("Coin"), CoinShadow = InScene("Shadow");

private:
    Task<> Fly(float delay, Vector3 target, bool shouldExplode, std::function<void()> done);
};
