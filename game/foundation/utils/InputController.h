#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace Utils {

// An input lock of its own for scenes that stand outside the game's flow: it can open again by itself, and passes the back key
// on.
class InputController : public Component {
public:
    static inline Ref<InputController> Instance;
    static inline bool isLoading = false;  // no input either
    static inline Event<bool, std::string> OnBackButtonPressedEvent;

    static bool canInput() { return _canInput && !isLoading; }
    void DisableInput();
    void EnableInput();
    void DisableInputForDelay(float delay);  // seconds of real time

private:
    void OnCreate() override;
    void OnStart() override;
    void OnBackKey();
    void Switch(bool on);
    Task<> EnableInputAfterDelay(float delay);

    static inline bool _canInput = true;
    Running pending;
};

}
