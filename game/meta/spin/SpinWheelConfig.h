#pragma once

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"

// The spin wheel's rules.
class SpinWheelConfig : public Component {
public:
    static inline Ref<SpinWheelConfig> Instance;

    List<FirebaseData::Slots> SpinSlotData;  // the slots on the wheel
    bool IsSpinOn = false;                   // the popup is open
    bool IsSpinning = false;

    void OnSpinButtonClick(bool /*isButtonClick*/) { NotBuiltYet(); }
    void OnSpinClosed(bool /*IsNeedSound*/, bool /*isButtonClick*/) { NotBuiltYet(); }
    void CloseInfoButtonClick(bool /*IsNeedSound*/) { NotBuiltYet(); }
};
