#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

// Counts down to the next free spin. It lives as long as the app.
class SpinWheelTimeHandle : public Component {
public:
    static inline Ref<SpinWheelTimeHandle> Instance;
    static inline Event<std::string> OnTimeUpdate;  // each second at home, with the countdown

    static int SecondsLeft();        // 0 or less once the wait is over
    static std::string Countdown();  // "07:59:12", or "Free"
    static bool IsFreeSpinEnable() { return Instance && Instance->IsFreeSpinEarn; }

    void RestoreData();
    void OnResetFreeSpinTime();  // the free spin is used
    void CheckFreeSpinTime();    // makes it free again, if the last tick found the wait over

    bool IsFreeSpinEarn = false;
    bool IsFreeTimeCompleted = false;

private:
    void OnCreate() override;
    void TimeHandle();
    void OnFreeSpinEnable();
    static void StoreData(DateTime LostTimes);
};
