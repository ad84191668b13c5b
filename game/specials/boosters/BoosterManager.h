#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The lucky dice and the thunder, which help at the start of a level.
class BoosterManager : public Component {
public:
    static inline Ref<BoosterManager> Instance;

    void DiceBooster() { NotBuiltYet(); }
    void Thunder_Booster() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
