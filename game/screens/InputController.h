#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/screens/InputLock.h"

// Whether the player's taps and the back key are heard. A feature that wants quiet holds an InputLock. These are for code that
// can't, such as a test, and work as one switch: turning it on ends every lock.
class InputController : public Component {
public:
    static inline Ref<InputController> Instance;
    static inline bool CanInput = true;

    void EnableInput() { InputLock::EndAll(); }
    void DisableInput() { byHand_.emplace(); }
    void SwitchInputs(bool canInput) { canInput ? EnableInput() : DisableInput(); }
    static bool IsInputEnabled() { return CanInput; }

private:
    void OnCreate() override;
    void OnStart() override;

    std::optional<InputLock> byHand_;
};
