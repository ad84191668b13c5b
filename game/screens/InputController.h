#pragma once

#include "engine/scene/Component.h"

// The input lock: while it is on, no tap reaches any button and the back key is ignored. It is one flag, not a counter:
// who turns it on sees to it that it is turned off again.
class InputController : public Component {
public:
    static inline Ref<InputController> Instance;
    static inline bool CanInput = true;

    void EnableInput() { SwitchInputs(true); }
    void DisableInput() { SwitchInputs(false); }
    void SwitchInputs(bool canInput);
    static bool IsInputEnabled() { return CanInput; }

private:
    void OnCreate() override;
    void OnStart() override;
};
