#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The screens of the climb through Ziraza's castle.
class ZerirarCastleEventScreens : public Component {
public:
    static inline Ref<ZerirarCastleEventScreens> Instance;

    void ShowRewardViewFromZovOrazi(int /*rewardCount*/, int /*winners*/) { NotBuiltYet(); }
};
