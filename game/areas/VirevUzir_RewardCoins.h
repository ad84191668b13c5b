#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Particles;

// A coin that flies to a counter.
class VirevUzir_RewardCoins : public Component {
public:
    void AddCoins(float /*delay*/, Ref<SceneObject> /*target*/, Ref<Particles> /*particles*/, bool /*shouldExplode*/,
                  std::function<void()> /*done*/ = nullptr) {
        NotBuiltYet();
    }
};
