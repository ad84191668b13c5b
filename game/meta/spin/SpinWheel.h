#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"

// Turns the wheel to the prize that was drawn.
class SpinWheel : public Component {
public:
    static inline Ref<SpinWheel> Instance;

    void StartSpinWheelWithResult(const FirebaseData::Slots& /*preSelectedSlot*/) { NotBuiltYet(); }
    void PremiumRandomRewardGenerator() { NotBuiltYet(); }  // draws the prize of a purchase and saves it as pending
    void OnPremiumSpinStart() { NotBuiltYet(); }
};
