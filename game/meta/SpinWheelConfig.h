#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"

// The spin wheel's rules.
class SpinWheelConfig : public Component {
public:
    static inline Ref<SpinWheelConfig> Instance;

    List<FirebaseData::Slots> SpinSlotData;  // the slots on the wheel
};
