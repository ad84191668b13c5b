#pragma once

#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"

// Turns the wheel to a prize that is drawn beforehand. Nothing turns unless the popup is open and idle.
class SpinWheel : public Component {
public:
    static inline Ref<SpinWheel> Instance;

    static FirebaseData::Slots Draw();
    static void KeepPending(const FirebaseData::Slots& prize);  // saved: it is the player's, whatever happens to the game

    void StartSpinWheel();
    void StartSpinWheelWithResult(const FirebaseData::Slots& preSelectedSlot);
    void PremiumRandomRewardGenerator();  // draws the prize of a purchase and keeps it
    void OnPremiumSpinStart();

    static float GetWheelAngle();  // clockwise, to the selected slot
    float SpinPointerSpeed = 0;    // how much of the way is done

private:
    void OnCreate() override { Instance = *this; }
    Task<> StartSpin();

    Setting<Curve> TurnCurve{"TurnCurve"};  // time runs from 0 to -1
};
