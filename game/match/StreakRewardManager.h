#pragma once

#include "engine/scene/Component.h"

// What a full streak meter gives.
class StreakRewardManager : public Component {
public:
    static inline Ref<StreakRewardManager> Instance;

    Setting<bool> IsExtraCardRewardEnable{"IsExtraCardRewardEnable"};
};
